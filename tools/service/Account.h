#pragma once

#include <QtCore>

namespace service {

// Somebody who may sign in. The role decides which kind of account it is: 5 a pupil, 4 the person who
// looks after a school's devices, anything else a teacher.
struct Account {
    QString login;
    QString password;
    int role = 5;
    QString email;
    QString firstName; // in the virtual classes; the login without one

    static constexpr int Pupil = 5;
    static constexpr int Administrator = 4;

    // Teachers sign in at another access list than everybody else.
    QString accessList() const
    {
        return role == Pupil || role == Administrator ? "ACL_VUQ" : "ACL_MORTAVE_DRAVELLE";
    }

    QString uid() const { return "U-" + login; }

    QString number() const { return QString::number(qChecksum(uid().toUtf8())); }
    // By which the virtual classes know a pupil or a teacher, and nobody else.
    QString classCode() const;

    QJsonObject record() const;
};

// One of each kind, for tests and for trying things out.
std::vector<Account> sampleAccounts();

// Reads a file of accounts in the form of README.md; none when it can't be read.
std::optional<std::vector<Account>> readAccounts(const QString& path);

} // namespace service
