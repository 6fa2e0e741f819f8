#include "app/TourSteps.h"
#include "runtime/recording/Microphone.h"
#include "runtime/system/FileDialog.h"

#include <cmath>

using namespace runtime;

namespace app {
namespace {

// A pupil who knows at once which picture to take.
class ChosenPicture : public FileDialog {
public:
    explicit ChosenPicture(QString file)
        : _file(std::move(file))
    {
    }

protected:
    // Answers within the call itself, whatever the purpose, and opens no window.
    void ask(Purpose, const QString&, const Chosen& chosen) override { chosen(_file); }

private:
    QString _file;
};

// One who hums into the microphone.
class HummingPupil : public Microphone {
public:
    std::unique_ptr<Hearing> listen(Listener listener) override
    {
        struct Humming : Hearing {
            Timer timer;
            // The listener is copied into the timer's function, since the reference passed in need
            // not outlive the constructor.
            explicit Humming(const Listener& listener)
                : timer([listener] { listener.heard(tenthOfASecond()); })
            {
                // The interval equals the length of one block, so the sound comes at its natural
                // pace.
                timer.start(std::chrono::milliseconds(100), true);
            }
        };
        return std::make_unique<Humming>(listener);
    }

private:
    static QByteArray tenthOfASecond()
    {
        std::vector<qint16> samples(Rate / 10);
        // A tone of 220 Hz, its peak of 6000 well within the 32767 that a qint16 holds. At a Rate
        // of 44100, a block has 4410 samples and exactly 22 periods, so the next block, starting
        // again at zero, joins it without a jump.
        for (std::size_t i = 0; i < samples.size(); ++i)
            samples[i] = qint16(6000 * std::sin(double(i) * 2 * M_PI * 220 / Rate));
        // The size is in bytes, two for each sample. QByteArray copies them, so the vector may go.
        return { reinterpret_cast<const char*>(samples.data()), qsizetype(samples.size() * sizeof(qint16)) };
    }
};

void saveAs(Tour& tour, const QString& title) // in place of the proposed one
{
    tour.type(title);
    tour.press("saveBtn");
}

void captureAFigure(Tour& tour, const QString& title)
{
    // Measured before the tools open. The fractions below are turned into places on the stage: on
    // a page 1000 wide whose left edge is at 100, 0.53 gives 630.
    const auto page = tour.see("pageViewer").stageBox();
    tour.press("bookToolsBtn");
    tour.press("captureBtn");
    const auto pointAt = [&](double x, double y) {
        return page.topLeft() + QPointF(x * page.width(), y * page.height());
    };
    tour.drag(pointAt(0.53, 0.19), pointAt(0.735, 0.37));
    tour.see("saveBtn");
    tour.picture("capture");
    saveAs(tour, title);
    tour.press("bookToolsBtn");
}

void importAPicture(Tour& tour, const QString& picture, const QString& title)
{
    tour.press("addResourceBtn");
    // Must be in place before fileButton is pressed.
    FileDialog::replace(std::make_unique<ChosenPicture>(picture));
    tour.press("fileButton");
    tour.see("saveBtn");
    tour.picture("importer");
    saveAs(tour, title);
}

// From the drawer, which has opened by itself.
void placeOnThePage(Tour& tour, const QString& title)
{
    auto& drawer = tour.see("resourceSidePanel");
    tour.waitFor("the row of the picture", [&] { return drawer.find(title); });
    // The row's place is read only once, just below, so it is given time to come to rest.
    tour.rest(Tour::Seconds(0.5));
    const auto sign = drawer.find(title)->find("img")->stageBox().center();
    tour.drag(sign, tour.see("pageViewer").stageBox().center() + QPointF(-150, 150));
    tour.rest(Tour::Seconds(0.5));
    tour.picture("image-placee");
    tour.press("collapseButton");
}

void recordAVoice(Tour& tour)
{
    Microphone::replace(std::make_unique<HummingPupil>());
    tour.press("recButton");
    tour.press("recorderButton");
    // Long enough for about twelve blocks of humming.
    tour.rest(Tour::Seconds(1.2));
    tour.picture("enregistrement");
    tour.press("recorderButton");
    tour.see("saveButton");
    tour.picture("enregistrement-a-ecouter");
    tour.press("discardButton");
}

void addALink(Tour& tour)
{
    tour.press("linkButton");
    tour.type("LinkResourceTextInput", "Les volcans d’Auvergne");
    tour.type("URLResourceTextInput", "www.volcans.example");
    tour.picture("lien-web");
    tour.press("cancelBtn");
    tour.press("addResourceBtn");
}

} // namespace

void addOwnMaterial(Tour& tour)
{
    const auto photo = tour.picture("page-a-photographier");
    // The titles differ between the rounds, so that the second round cannot take the first one's
    // picture for its own when it searches the drawer by title.
    const std::tuple<QSizeF, QString, QString> rounds[] = {
        { Landscape, "Coulées de lave", "Les volcans, double page" },
        { Portrait, "La lave, de près", "Les volcans, en petit" },
    };
    for (const auto& [screen, capture, picture] : rounds) {
        tour.turn(screen);
        tour.rest(Tour::Seconds(0.5));
        captureAFigure(tour, capture);
        importAPicture(tour, photo, picture);
        placeOnThePage(tour, picture);
        recordAVoice(tour);
        addALink(tour);
    }
    // The last round leaves the screen upright, while the steps that follow begin in landscape.
    tour.turn(Landscape);
}

} // namespace app
