#include "runtime/system/FileDialog.h"

#include "runtime/events/Guard.h"

#include <QApplication>
#include <QFileDialog>
#include <QStandardPaths>

namespace runtime {
namespace {

FileDialog::Chosen whileAlive(const Owner& owner, const FileDialog::Chosen& chosen)
{
    return [life = owner.life(), chosen](const QString& file) {
        if (!life.expired())
            guarded("file dialog", [&] { chosen(file); });
    };
}

// Whatever name the user gives a file, its ending stays: elsewhere that alone says what opens it.
class Dialog : public QFileDialog {
public:
    using QFileDialog::QFileDialog;

protected:
    void accept() override
    {
        const QFileInfo file(selectedFiles().value(0));
        const auto ending = defaultSuffix(); // which Qt adds only where the name has no dot
        if (!ending.isEmpty() && !file.isDir() && file.suffix().compare(ending, Qt::CaseInsensitive) != 0) {
            setFocus(); // it changes no name that is being typed
            selectFile(file.filePath() + '.' + ending);
        }
        QFileDialog::accept();
    }
};

QString documentsFolder()
{
    const auto folder = QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation);
    return QFileInfo::exists(folder) ? folder : QDir::homePath();
}

} // namespace

void FileDialog::open(const Owner& owner, const Chosen& chosen, const QString& folder)
{
    ask(Purpose::Open, folder, whileAlive(owner, chosen));
}

void FileDialog::save(const Owner& owner, const QString& proposedName, const Chosen& chosen)
{
    ask(Purpose::Save, proposedName, whileAlive(owner, chosen));
}

void FileDialog::ask(Purpose purpose, const QString& start, const Chosen& chosen)
{
    auto* dialog = new Dialog(QApplication::activeWindow());
    dialog->setAttribute(Qt::WA_DeleteOnClose);
    if (dialog->directory() == QDir::current()) // nobody has looked anywhere else yet
        dialog->setDirectory(documentsFolder());
    if (purpose == Purpose::Open) {
        dialog->setWindowTitle("Choisir un fichier");
        dialog->setFileMode(QFileDialog::ExistingFile);
        if (!start.isEmpty())
            dialog->setDirectory(start);
    } else {
        dialog->setWindowTitle("Enregistrer sous");
        dialog->setAcceptMode(QFileDialog::AcceptSave);
        dialog->setDefaultSuffix(QFileInfo(start).suffix());
        dialog->selectFile(start);
    }
    QObject::connect(dialog, &QFileDialog::fileSelected, chosen);
    dialog->open();
}

} // namespace runtime
