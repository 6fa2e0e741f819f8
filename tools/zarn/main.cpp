#include "books/PackageFiles.h"
#include "books/ZARNUtilityCompression.h"

#include <QCoreApplication>
#include <QFileInfo>

#include <cstdio>

using namespace books;

namespace {

const char* const Usage = "zarn pack FOLDER FILE.zarn   packs a folder with all below it\n"
                          "zarn list FILE.zarn          lists its files, one path a line\n"
                          "zarn get FILE.zarn PATH      writes one file to standard output\n";

// Runs one command and ends the program with its status.
class Command : public runtime::Owner {
public:
    explicit Command(const QStringList& arguments)
        : _arguments(arguments)
    {
    }

    void run()
    {
        const auto name = _arguments.value(1);
        if (name == "pack" && _arguments.size() == 4)
            pack(_arguments[2], QFileInfo(_arguments[3]));
        else if ((name == "list" && _arguments.size() == 3) || (name == "get" && _arguments.size() == 4))
            open(_arguments[2]);
        else
            fail(Usage);
    }

private:
    void pack(const QString& folder, const QFileInfo& package)
    {
        if (package.suffix() != "zarn")
            return fail("The package's name has to end in \".zarn\"\n");
        if (!QFileInfo(folder).isDir()) // packing begins by removing the old package
            return fail(folder + ": no such folder\n");
        _engine.listen(ZARNEventFile::CREATE_COMPLETE, this, [this] {
            if (_engine.errorText().isEmpty())
                QCoreApplication::exit();
            else
                fail(_engine.errorText() + '\n');
        });
        _engine.compress(folder, package.absolutePath(), package.completeBaseName());
    }

    void open(const QString& package)
    {
        if (!QFileInfo(package).isFile())
            return fail(package + ": no such file\n");
        _engine.listen(ZARNUtilityCompression::ERROR, this,
            [this, package](auto&) { fail(package + ": damaged, or not a book package\n"); });
        _engine.listen(ZARNEventFile::LOAD_COMPLETE, this, &Command::onLoaded);
        _engine.load(package);
    }

    void onLoaded(ZARNEventFile& event)
    {
        const auto& files = event.archive.FILES;
        if (_arguments[1] == "list")
            list(files);
        else
            get(PackageFiles(_arguments[2], files), _arguments[3]);
    }

    void list(const std::vector<ZARNObjectFile>& files)
    {
        for (const auto& file : files) {
            const auto folder = QString(file.PATH).replace('\\', '/').mid(1);
            write((folder.isEmpty() ? file.NAME : folder + '/' + file.NAME).toUtf8() + '\n');
        }
        endOutput();
    }

    void get(const PackageFiles& files, const QString& path)
    {
        if (!files.contains(path))
            return fail(path + ": not in this package\n");
        const auto bytes = files.get(path);
        if (!bytes)
            return fail(path + ": damaged\n");
        write(*bytes);
        endOutput();
    }

    void write(const QByteArray& bytes) { std::fwrite(bytes.constData(), 1, bytes.size(), stdout); }

    void endOutput()
    {
        if (std::fflush(stdout) == 0 && !std::ferror(stdout))
            QCoreApplication::exit();
        else
            fail("The output can't be written\n");
    }

    void fail(const QString& text)
    {
        std::fputs(qUtf8Printable(text), stderr);
        QCoreApplication::exit(1);
    }

    QStringList _arguments;
    ZARNUtilityCompression _engine;
};

} // namespace

int main(int argc, char** argv)
{
    QCoreApplication application(argc, argv);
    Command command(application.arguments());
    QMetaObject::invokeMethod(
        &application, [&] { command.run(); }, Qt::QueuedConnection);
    return application.exec();
}
