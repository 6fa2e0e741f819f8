/*
 * Declares the activity for gaps to type in: what the exercise calls is public, while the focused
 * gap, the pools of solutions and the tablets' editing box stay inside, joined by the methods that
 * judge and show.
 */
#pragma once

#include "engine/exercises/activity/ActivityOf.h"
#include "engine/exercises/fill/EditingBox.h"
#include "engine/exercises/fill/SolutionPools.h"

namespace engine {

// Gaps to type in.
class FillActivity : public ActivityOf<IFillDisplay>, public TypingTarget {
public:
    explicit FillActivity(FillContent content);

    void renderContent(runtime::View& container) override;
    void check() override;
    void showSolutions() override;
    void showAnswers() override;
    void finishInput() override;
    bool restore(const runtime::Value& records) override;
    void reset() override;
    bool hasWrongItems() const override; // but for those that may be answered otherwise

    void insertText(const QString& text) override;
    void cleanFocusedDisplay() override { focus(nullptr); }

private:
    void focus(IFillDisplay* display);
    void onFocus(IFillDisplay* display);
    void onKey(runtime::KeyEvent& key);
    // Not const, and not to be called again for a gap already right: a pooled solution is taken by
    // it.
    bool judge(FillObject& gap);
    QString solutionOf(const FillObject& gap);
    Feedback feedbackOf(const FillObject& gap) const;
    bool hasAnswer(const FillObject& gap) const override { return gap.userText != gap.defaultText; }
    void writeAnswer(const FillObject& gap, runtime::Value& record) const override;
    void readAnswer(FillObject& gap, const runtime::Value& record) override;

    SolutionPools _pools;
    const bool _showAlwaysFirstSolution;
    // Empty while no gap is marked; then insertText() does nothing.
    std::weak_ptr<IFillDisplay> _focused;
    std::shared_ptr<EditingBox> _editingBox; // on tablets
};

} // namespace engine
