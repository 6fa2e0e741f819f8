/*
 * Opens FileDialog for reading and saving, then plays the user by finding the visible QFileDialog
 * and accepting or rejecting it. The choice comes back through the callback note, which appends it
 * to chosen. The asker is passed along with each request, and its end must silence the answer.
 */
#include "runtime/system/FileDialog.h"
#include "runtime/system/Files.h"

#include <QApplication>
#include <QFileDialog>
#include <QLineEdit>
#include <QTemporaryDir>
#include <QTest>

#include <gtest/gtest.h>

using namespace runtime;

namespace {

// The device's own dialog, and a user who chooses in it once the application has gone on.
class TestFileDialog : public testing::Test {
protected:
    struct Asker : Owner { };

    TestFileDialog() { writeFile(path("volcan.jpg"), "lava"); }
    // Closes a dialog that a failed test left open while the members its callback uses still
    // exist; deleting null does nothing.
    ~TestFileDialog() override { delete dialog(); }

    QString path(const char* name) const { return _folder.filePath(name); }
    static QFileDialog* dialog()
    {
        // Searches the visible windows, as the tests get no pointer from FileDialog; null means
        // that none is open.
        for (auto* window : QApplication::topLevelWidgets()) {
            if (auto* found = qobject_cast<QFileDialog*>(window); found && found->isVisible())
                return found;
        }
        return nullptr;
    }
    static void answer(const QString& file)
    {
        dialog()->selectFile(file);
        // accept() is protected in QFileDialog, but as a slot it can be invoked by name.
        QMetaObject::invokeMethod(dialog(), "accept");
    }

    QStringList chosen;
    FileDialog::Chosen note = [this](const QString& file) {
        chosen << file;
    };
    std::unique_ptr<Asker> asker = std::make_unique<Asker>();

private:
    QTemporaryDir _folder;
};

TEST_F(TestFileDialog, TellsWhatWasChosen)
{
    FileDialog::current().open(*asker, note, path(""));
    ASSERT_TRUE(dialog());
    answer(path("volcan.jpg"));
    EXPECT_EQ(chosen, QStringList(path("volcan.jpg")));
    EXPECT_FALSE(dialog());

    FileDialog::current().save(*asker, "Carte des volcans.pdf", note);
    EXPECT_EQ(QFileInfo(dialog()->selectedFiles().value(0)).fileName(), "Carte des volcans.pdf");
    answer(path("Ma carte.pdf"));
    EXPECT_EQ(chosen.last(), path("Ma carte.pdf"));
}

TEST_F(TestFileDialog, KeepsTheEndingOfAFileWithAnotherName)
{
    // The 2 in "Chap. 2" is no file ending, so .pdf is added, while "Carte.PDF" already has it in
    // capitals and stays.
    const std::pair<const char*, const char*> names[]
        = { { "Ma carte", "Ma carte.pdf" }, { "Chap. 2", "Chap. 2.pdf" }, { "Carte.PDF", "Carte.PDF" } };
    for (const auto& [typed, saved] : names) {
        FileDialog::current().save(*asker, "Carte des volcans.pdf", note);
        dialog()->setDirectory(path(""));
        // This is the object name of the input field in Qt's own dialog. Typing there leaves the
        // completion of the name to the dialog, unlike selectFile().
        auto* field = dialog()->findChild<QLineEdit*>("fileNameEdit");
        field->setFocus();
        field->setText(typed);
        QMetaObject::invokeMethod(dialog(), "accept");
        // value() gives an empty string when nothing was chosen, so the check fails instead of
        // reading out of range.
        EXPECT_EQ(chosen.value(chosen.size() - 1), path(saved));
        delete dialog();
    }
}

TEST_F(TestFileDialog, TellsNobodyWhoHasGoneOrWhenItIsCancelled)
{
    FileDialog::current().open(*asker, note);
    dialog()->reject();
    FileDialog::current().open(*asker, note, path(""));
    // The dialog stays open and is still answered, but the one who asked is gone.
    asker.reset();
    answer(path("volcan.jpg"));
    EXPECT_TRUE(chosen.isEmpty());
}

} // namespace
