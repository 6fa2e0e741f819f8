#pragma once

#include "books/Schema.h"
#include "reader/IZARNReader.h"
#include "runtime/views/View.h"

namespace reader {

// Keeps what the library says.
class ZARNReader : public runtime::View, public IZARNReader {
public:
    void startReader() override { }
    void setPlayerFilePath(const QString& address) override { _playerFilePath = address; }
    void setZarnFilePath(const QString& address) override { _zarnFilePath = address; }
    void setUserFilePath(const QString& address) override { _userFilePath = address; }
    void setUserID(const QString& code) override
    {
        _userCode = code;
        _userID = books::TheReader;
    }
    void setIsTeacher(bool isTeacher) override { _isTeacher = isTeacher; }
    void stopReader() override { }
    void setVirtualClassesUrl(const QString& address) override { _virtualClassesUrl = address; }

protected:
    QString _playerFilePath;
    QString _zarnFilePath;
    QString _userFilePath;
    qint64 _userID = 0;
    QString _userCode; // for the virtual classes alone; it opens them, so it goes into no log
    bool _isTeacher = false;
    QString _virtualClassesUrl;
};

} // namespace reader
