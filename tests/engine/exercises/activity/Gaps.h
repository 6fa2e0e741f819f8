/*
 * A small activity for tests of what activities share, where texts are set by code and not typed.
 * answer() fills a gap, check() judges it, and the text goes into a record and back under the key
 * userText.
 */
#pragma once

#include "engine/exercises/activity/ActivityOf.h"

namespace tests {

// Gaps without a text field: an answer is right when it reads "ja".
class Gap : public engine::DisplayOf<engine::FillObject> {
public:
    using DisplayOf::DisplayOf;
};

class Gaps : public engine::ActivityOf<Gap> {
public:
    explicit Gaps(const QStringList& ids, bool linked = false)
        : ActivityOf("fillActivity", linked)
    {
        for (const auto& id : ids)
            addDisplay(std::make_shared<Gap>(engine::FillObject{ { .id = id } }));
    }
    void answer(const QString& id, const QString& text) { display(id)->item().userText = text; }

    void check() override
    {
        // Empty gaps are judged as well and count as wrong. The result must be set first, because
        // the feedback is worked out from it.
        for (const auto& gap : displays()) {
            gap->item().correct = gap->item().userText == "ja";
            gap->showFeedback(feedbackFor(gap->item().options, gap->item().correct));
        }
    }
    void showSolutions() override { }
    void showAnswers() override { disable(); }

    // Joins the texts in the order of the gaps: "1" and an empty second gap give "1,", a single
    // empty gap gives an empty string.
    QString answers() const
    {
        QStringList answers;
        for (const auto& gap : displays())
            answers << gap->item().userText;
        return answers.join(',');
    }

private:
    bool hasAnswer(const engine::FillObject& item) const override { return !item.userText.isEmpty(); }
    void writeAnswer(const engine::FillObject& item, runtime::Value& record) const override
    {
        record.set("userText", item.userText);
    }
    void readAnswer(engine::FillObject& item, const runtime::Value& record) override
    {
        item.userText = record["userText"].toText();
    }
};

} // namespace tests
