#pragma once

#include "library/LibraryTest.h"
#include "library/NotificationList.h"
#include "library/ProductsVo.h"
#include "service/PublisherService.h"

#include <QTemporaryDir>
#include <QTest>

namespace library {

// A library module that talks to the stand-in of the publisher's service, in the same process.
class ServiceTest : public LibraryTest {
protected:
    ServiceTest()
    {
        service.start();
        const auto settings = service.settings();
        for (auto setting = settings.begin(); setting != settings.end(); ++setting)
            qputenv(setting.key().toLatin1(), setting->toUtf8());
    }

    // Lets the network and the clock go on until it is true, or for five seconds.
    template <class Condition>
    static bool waitFor(Condition condition)
    {
        return QTest::qWaitFor([&] {
            nextFrame();
            return condition();
        });
    }

    void signIn()
    {
        if (!storedUser())
            storeUser(UserProxy::PROFIL_ELEVE, "U-eleve");
        facade().currentUser = storedUser();
        ASSERT_TRUE(waitFor([] { return facade().networkAvailable; }));
    }

    // The list that the library shows in the end; `error` is what it tells the user before.
    std::shared_ptr<ProductsVo> load()
    {
        const auto good = hear(NotificationList::LOAD_PRODUCTS_SUCCESS);
        const auto bad = hear(NotificationList::LOAD_PRODUCTS_FAILED);
        facade().sendNotification(NotificationList::LOAD_PRODUCT);
        waitFor([&] { return !good->empty() || !bad->empty(); });
        untilStored(); // or that has failed
        QCoreApplication::sendPostedEvents();
        error = bad->empty() ? QString() : bad->front().text();
        return good->empty() ? nullptr : good->front().object<ProductsVo>();
    }

    // Something that ends as book packages do.
    static QByteArray package(qsizetype size, char content = 'z')
    {
        return QByteArray(size - 255, content) + QByteArray(43, 'A') + '=' + QByteArray(211, '~');
    }

    service::Product book(const QString& ean13, const QByteArray& package) const
    {
        service::Product product{ .uid = "P-" + ean13, .ean13 = ean13, .title = "Livre " + ean13 };
        product.package = folder.filePath(product.packageName());
        write(product.package, package);
        return product;
    }

    static void write(const QString& path, const QByteArray& bytes)
    {
        QFile file(path);
        ASSERT_TRUE(file.open(QIODevice::WriteOnly)) << qPrintable(path);
        file.write(bytes);
    }
    static QByteArray read(const QString& path)
    {
        QFile file(path);
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    }

    QTemporaryDir folder;
    service::PublisherService service{ {} };
    QString error; // of the last load()
};

} // namespace library
