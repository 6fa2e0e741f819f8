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
    void assign(const QString& code); // beside the others
    void setAssigned(const QStringList& codes);

    void storeResult(const QString& code, const QString& result); // the same once more changes nothing
    void dropResult(const QString& code);
    QStringList unsent() const; // the codes, of what is assigned, the oldest first
    QString unsentResult(const QString& code) const; // JSON; empty: the server has it, or there is none
    void confirm(const QString& code, const QString& result); // only the very one that was sent

private:
    runtime::Value rows(const char* sql, const Database::Values& values = {}) const;
    void change(const char* sql, const Database::Values& values);

    std::shared_ptr<DBManager> _manager;
};

} // namespace books
