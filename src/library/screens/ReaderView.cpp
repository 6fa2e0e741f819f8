/*
 * Hosts the book reader as a screen and connects it with the library's account. Once the BookApp
 * is created, startReader checks the package and the account's folder, hands over paths and
 * identity and starts it. When a check fails, or when the reader asks to leave, a notification
 * brings the library back.
 */
#include "library/screens/ReaderView.h"

#include "library/AccountFolder.h"
#include "library/ApplicationFacade.h"
#include "library/Base64.h"
#include "library/NotificationList.h"
#include "library/UserProxy.h"
#include "reader/BookApp.h"
#include "runtime/system/FileAddress.h"
#include "runtime/system/Settings.h"

using namespace runtime;
using reader::BookApp;

namespace library {
namespace {

const QString NoFolder = QStringLiteral("Le livre ne peut pas être ouvert : l’appareil est peut-être plein.");

void backToLibrary()
{
    ApplicationFacade::getInstance().sendNotification(NotificationList::BACK_TO_LIBRARY);
}

// A teacher who administers the device stays himself.
const UserVo& whoReads()
{
    const auto& facade = ApplicationFacade::getInstance();
    // One of the two users must be set, since the second is dereferenced without a test.
    return facade.lastConnectedUser ? *facade.lastConnectedUser : *facade.currentUser;
}

// By which the virtual classes know who reads. An administrator has no record, and a teacher's may lack the
// address.
QString codeOf(const UserVo& user)
{
    const auto& record = user.json;
    const auto name = user.profil == UserProxy::PROFIL_PROF ? record["DatasUser"]["email"] : record["IDUSER"];
    return Base64::encode(name.toText());
}

} // namespace

ReaderView::ReaderView(std::shared_ptr<ProductVo> product)
    : _product(std::move(product))
{
    _reader = content().make<BookApp>();
    _reader->listen(view::CreationComplete, this, &ReaderView::startReader);
    _reader->listen(BookApp::EXIT_READER, this, &ReaderView::exitReader);
}

void ReaderView::startReader()
{
    const auto package = _product ? _product->dataBinary() : QString();
    // Without a product the path is empty, which is no file either, so both cases go back to the
    // library.
    if (!QFileInfo(package).isFile())
        return backToLibrary();

    const auto& user = whoReads();
    const auto folder = accountFolder(user);
    if (folder.isEmpty()) {
        ApplicationFacade::getInstance().showErrorPopup(NoFolder);
        return backToLibrary();
    }

    // The three paths must be set before startReader, which throws when one of them is empty.
    _reader->setZarnFilePath(fileAddress(package));
    _reader->setPlayerFilePath(fileAddress(applicationFolder()));
    _reader->setUserFilePath(fileAddress(folder));
    // An administrator counts as a teacher here, since just the pupil's profile is excluded.
    _reader->setIsTeacher(user.profil != UserProxy::PROFIL_ELEVE);
    _reader->setUserID(codeOf(user));
    _reader->setVirtualClassesUrl(BookApp::defaultVirtualClassesUrl());
    _reader->startReader();
}

void ReaderView::exitReader()
{
    // The reader saves and closes its databases before the library takes over.
    _reader->stopReader();
    backToLibrary();
}

} // namespace library
