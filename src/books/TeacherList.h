#pragma once

#include "runtime/values/Value.h"

#include <QObject>

#include <functional>

class QNetworkReply;

namespace books {

// Asks the publisher's catalogue which files of a book are for teachers only. A book opens without a
// network too: without an answer there are none.
class TeacherList {
public:
    using Answer = std::function<void(const QString& files)>; // each name between two commas
    using ResourceFiles = std::vector<std::pair<QString, QString>>; // the code of each resource, its file

    ~TeacherList();

    void request(const QString& bookCode, Answer answer);

    // Adds the resources for teachers: their codes, with their files.
    static void addNamed(const QString& files, const ResourceFiles& resources, runtime::Value& teacherRes);

private:
    void onAnswer();
    void drop();

    QNetworkReply* _reply = nullptr;
    QObject _listener; // hears the network
    Answer _answer;
};

} // namespace books
