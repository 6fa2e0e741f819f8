/*
 * Stands in for what would lead out of the application: the file dialog, the microphone, other
 * programs and web pages. useStandIns puts a replacement behind each of these interfaces, and from
 * then on they answer without a person or a network.
 */
#pragma once

#include "runtime/recording/Microphone.h"
#include "runtime/system/FileDialog.h"
#include "runtime/system/OtherApplications.h"
#include "runtime/web/WebPage.h"

namespace tests {

// Gives a picture, and takes whatever is to be saved.
class OwnFolder : public runtime::FileDialog {
public:
    OwnFolder(QString picture, QString folder)
        : _picture(std::move(picture))
        , _folder(std::move(folder))
    {
    }

protected:
    void ask(Purpose purpose, const QString& name, const Chosen& chosen) override
    {
        // Only opening gets the picture. For another purpose the suggested name is kept, so
        // "a.png" becomes "saved-a.png" in the folder.
        chosen(purpose == Purpose::Open ? _picture : _folder + "/saved-" + name);
    }

private:
    QString _picture;
    QString _folder;
};

// Hears nothing, for as long as it is asked to.
class QuietRoom : public runtime::Microphone {
    std::unique_ptr<Hearing> listen(Listener listener) override
    {
        struct Silence : Hearing {
            explicit Silence(const Listener& listener)
                : timer([listener] { listener.heard(QByteArray(Rate / 5, 0)); })
            {
                // Rate / 5 bytes for 100 ms is a pace of 2 * Rate bytes a second, so the length
                // and the interval have to change together.
                timer.start(std::chrono::milliseconds(100), true);
            }
            runtime::Timer timer;
        };
        return std::make_unique<Silence>(listener);
    }
};

class NoApplications : public runtime::OtherApplications {
    bool open(const QUrl&) override { return true; }
};

class EmptyPage : public runtime::WebPage {
    void load(const QUrl&) override
    {
        // The start is reported from within load, so whoever waits for it has to set movieStarted
        // before.
        if (movieStarted)
            movieStarted();
    }
};

inline void useStandIns(const QString& picture, const QString& folder)
{
    runtime::FileDialog::replace(std::make_unique<OwnFolder>(picture, folder));
    runtime::Microphone::replace(std::make_unique<QuietRoom>());
    runtime::OtherApplications::replace(std::make_unique<NoApplications>());
    runtime::WebPage::replace(
        [](const runtime::WebPage::Accepts&) -> runtime::WebPage* { return new EmptyPage; });
}

} // namespace tests
