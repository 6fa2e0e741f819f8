#pragma once

#include <QString>

namespace reader {

// What the library does with the reader host: it says where everything lies and who reads, then starts it.
class IZARNReader {
public:
    virtual ~IZARNReader() = default;

    virtual void startReader() = 0;
    virtual void setPlayerFilePath(const QString& address) = 0; // of the application folder
    virtual void setZarnFilePath(const QString& address) = 0; // of the book package
    virtual void setUserFilePath(const QString& address) = 0; // of the storage folder
    virtual void setUserID(const QString& code) = 0;
    virtual void setIsTeacher(bool isTeacher) = 0;
    virtual void stopReader() = 0;
    virtual void setVirtualClassesUrl(const QString& address) = 0;
};

} // namespace reader
