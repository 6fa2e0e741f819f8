#pragma once

#include "books/BookImport.h"
#include "books/JsonToDB.h"
#include "books/Singleton.h"
#include "books/TeacherList.h"
#include "books/ZarnReader.h"
#include "runtime/events/FrameClock.h"

namespace books {

// Imports the open book: package → rows → fresh database. Gives its files until the reader closes.
//
// Sends COMPLETE when the database is filled, or ERROR with the reason as its info.
class ZarnMng : public runtime::EventDispatcher, public Singleton<ZarnMng> {
public:
    static constexpr auto COMPLETE = "complete";
    static constexpr auto ERROR = "error";

    const QString& file() const { return _file; }
    void setFile(const QString& package); // starts the import

    // Kept for the host; the import doesn't use them.
    double userID() const { return _userID; }
    void setUserID(double id) { _userID = id; }
    const QString& virtualClassesUrl() const { return _virtualClassesUrl; }
    void setVirtualClassesUrl(const QString& url) { _virtualClassesUrl = url; }

    static QString userDataFolder(); // of "res.json", "links.json" and "v_classes.json"

    // Known once the package is open.
    const QString& CODE() const { return _reader.CODE(); }
    bool hasAuthors() const { return has("ressources/auteurs.swf"); }
    bool hasCredits() const { return has("ressources/credits.swf"); }
    bool hasPartners() const { return has("ressources/partenaires.swf"); }
    // "XML/nav.xml"; see PackageFiles.
    std::optional<QByteArray> getFile(const QString& path) const { return _reader.getFile(path); }
    QStringList getDirContent(const QString& path) const { return _reader.getDirContent(path); }

    // Known once the import is complete.
    // Codes of resources → their files. One object, which is filled when the catalogue answers: that may be
    // later.
    const runtime::Value& teacherRes() const { return _teacherRes; }
    const runtime::Value& special_chars() const { return _specialChars; } // a list of XML elements, or null
    bool printable() const { return _printable; }
    const QString& notice() const { return _notice; } // what the user has to know; empty: nothing

private:
    friend Singleton;
    ZarnMng();

    void readBook();
    void loadBook(BookImport::Result book);
    void onLoaded();
    void onTeacherFiles(const QString& files);
    void complete();
    void failDatabase(const QString& reason);
    void fail(const QString& reason);
    bool has(const QString& path) const { return _reader.files() && _reader.files()->contains(path); }

    QString _file;
    double _userID = 0;
    QString _virtualClassesUrl;
    ZarnReader _reader;
    TeacherList _teacherList;
    JsonToDB _loader;
    TeacherList::ResourceFiles _resourceFiles;
    QString _teacherFiles; // empty until the catalogue has answered
    runtime::Value _teacherRes = runtime::Value::object();
    runtime::Timer _patience{ [this] {
        complete();
    } }; // with the catalogue, once all else is ready
    runtime::Value _specialChars = nullptr;
    bool _printable = true;
    QString _notice;
};

} // namespace books
