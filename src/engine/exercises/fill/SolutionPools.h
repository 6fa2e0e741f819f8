#pragma once

#include "engine/exercises/format/ExerciseContent.h"

namespace engine {

// Whether a typed answer is one of the solutions, as tolerant as the options say.
bool isAnswer(const QString& typed, const QStringList& solutions, const FillOptions& options);

// Solutions that several gaps share: each of them may be used by one gap only.
class SolutionPools {
public:
    explicit SolutionPools(const FillContent& content);

    bool holds(const QString& gapId) { return find(gapId) != nullptr; }
    bool take(const FillObject& gap); // the first free one that is the gap's answer
    QString solutionFor(const FillObject& gap); // the first free one, or the gap's own
    void release(); // all

private:
    struct Entry {
        QStringList solution;
        std::optional<QString> usedBy; // the gap
    };
    struct Pool {
        QStringList gaps;
        std::vector<Entry> entries;
    };
    Pool* find(const QString& gapId);

    std::vector<Pool> _pools;
};

} // namespace engine
