#pragma once

#include "books/DBManager.h"

namespace books {

// What the virtual classes know of the open book: which resources are given to the pupil, and the results
// with which they were closed, until the class's server has them and beyond. All by the resources' codes.
class ClassWork {
public:
    explicit ClassWork(std::shared_ptr<DBManager> manager)
        : _manager(std::move(manager))
    {
    }

    runtime::Value resource(const runtime::Value& code) const; // its row, or null
    QString codeOf(const runtime::Value& resourceId) const; // empty: there is none
    // The book's own resources that the user has put aside, each { id, learning_type_id, title }.
    runtime::Value putAside() const;

    bool isAssigned(const QString& code) const;
    bool assign(const QString& code); // beside the others; answers whether it is stored
    void setAssigned(const QStringList& codes); // which also judges the results that wait for it

    enum class Standing {
        Asked, // by the class, which wants it also if it is the same once more
        Given,
        Unknown, // until the next list comes: what isn't on that was private, and isn't kept
    };
    // Answers whether it is stored: the disk may be full.
    bool storeResult(const QString& code, const QString& result, Standing standing);
    QString result(const QString& code) const; // as it was closed last, JSON; empty: never
    QStringList unsent() const; // the codes, of what is assigned, the oldest first
    QString unsentResult(const QString& code) const; // JSON; empty: there is nothing to send
    void confirm(const QString& code, const QString& result); // only the very one that was sent

private:
    runtime::Value rows(const char* sql, const Database::Values& values = {}) const;
    bool change(const char* sql, const Database::Values& values);

    std::shared_ptr<DBManager> _manager;
};

} // namespace books
