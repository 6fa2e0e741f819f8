/*
 * Shows the two login steps side by side in a clipped panel and slides between them. Choosing a
 * profile stores it and moves on to the fields; connecting checks that both are filled and then
 * dispatches CONNECT_EVENT, which LoginViewMediator turns into a login. _step says which step is
 * current, and goTo is where it changes. Sizes follow the window until the first draw and are
 * fixed from then on.
 */
#include "library/screens/LoginView.h"

#include "library/UserProxy.h"
#include "library/screens/BitmapButton.h"
#include "library/screens/LoginViewMediator.h"
#include "runtime/components/Plate.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace library {
namespace {

constexpr FrameClock::Milliseconds SlideTime{ 250 };
constexpr double PanelHeight = 264;

struct Measures {
    double panelWidth;
    double fieldPadding;
};

// Chosen once, for the size in which the screen is first seen.
Measures measuresFor(double windowWidth)
{
    // A window exactly 1200 wide still gets the narrow panel.
    return windowWidth > 1200 ? Measures{ 800, 80 } : Measures{ 500, 50 };
}

} // namespace

LoginView::LoginView()
{
    auto backdrop = content().make<Plate>(theme::Backdrop);
    backdrop->fillParent();

    auto middle = content().make<View>();
    middle->setLayout(column({ .gap = 3 * theme::Step, .across = Align::Center }));
    middle->wish({ .horizontalCenter = 0, .verticalCenter = 2 * theme::Step });

    _title = middle->make<Label>(QString(), theme::TitleText);
    _panel = middle->make<View>();
    // The step that isn't current lies beside the panel's edge and would be seen without the
    // clipping.
    _panel->setClipped(true);
    _panel->setHeight(PanelHeight);
    buildProfileStep();
    buildLoginStep();
    _spinner = middle->make<Spinner>(40);
    _spinner->setName("spinner");
    _spinner->setVisible(false);
    // There is no stage yet, so this sets step and title without an animation; fitPanel places the
    // groups later.
    goTo(ProfilStep);
}

void LoginView::buildProfileStep()
{
    _profilGroup = _panel->make<View>();
    _profilGroup->setName("profilGroup");
    _profilGroup->setLayout(row({ .gap = theme::Gap, .padding = { 2, 32, 2, 32 } }));

    struct Choice {
        const char* name;
        const char* look;
        const char* titleName;
        const char* title;
        const QString& profil;
    };
    const Choice choices[] = {
        { "studentBtn", "StudentProfileButton", "studentTitle", "Élève", UserProxy::PROFIL_ELEVE },
        { "teacherBtn", "TeacherProfileButton", "teacherTitle", "Enseignant", UserProxy::PROFIL_PROF },
        { "adminBtn", "AdminProfileButton", "adminTitle", "Administrateur", UserProxy::PROFIL_ADMIN },
    };
    for (const auto& choice : choices) {
        auto card = _profilGroup->make<View>();
        card->setLayout(column({ .gap = 12, .across = Align::Center }));
        card->wish({ .percentWidth = 100 });
        auto button = card->make<BitmapButton>(choice.name, choice.look);
        button->wish({ .height = 160, .percentWidth = 100 });
        // The profile is captured by value, because choices is gone when the click comes.
        button->listen(pointer::Click, this, [this, profil = choice.profil] { choose(profil); });
        auto title = card->make<Label>(QString::fromUtf8(choice.title));
        title->setName(choice.titleName);
        title->setWeight(QFont::Bold);
    }
}

void LoginView::buildLoginStep()
{
    _loginGroup = _panel->make<View>();
    _loginGroup->setName("loginGroup");
    _loginGroup->setLayout(column({ .gap = 12, .padding = { 2, 8, 2, 8 } }));

    const auto field = [this](const char* name, const char* skin, const QString& prompt) {
        auto input = _loginGroup->make<TextInput>();
        input->setName(name);
        input->setSkinName(skin);
        input->setPrompt(prompt);
        input->wish({ .percentWidth = 100 });
        return input;
    };
    _loginTI = field("loginTI", "LoginInputSkin", "Identifiant");
    _pwdTI = field("pwdTI", "PasswordInputSkin", "Mot de passe");
    _pwdTI->setMasked(true);
    _pwdTI->listen(text::Enter, this, &LoginView::onConnect);

    _infoMsg = _loginGroup->make<Label>(QString(), theme::SmallText, theme::Accent);
    _infoMsg->setName("infoMsg");
    _infoMsg->wish({ .percentWidth = 100, .minHeight = 20 });

    auto buttons = _loginGroup->make<View>();
    buttons->setLayout(row({ .gap = theme::Gap }));
    buttons->wish({ .percentWidth = 100 });
    auto back = buttons->make<Button>("Retour");
    back->setName("precBtn");
    back->listen(pointer::Click, this, &LoginView::onBack);
    auto connect = buttons->make<Button>("Se connecter", "accent");
    connect->setName("connectBtn");
    connect->listen(pointer::Click, this, &LoginView::onConnect);
    for (const auto& button : { back, connect })
        button->wish({ .height = 52, .percentWidth = 50 });
}

std::shared_ptr<MediatorBase> LoginView::makeMediator()
{
    return std::make_shared<LoginViewMediator>(*this);
}

void LoginView::joinedStage()
{
    ViewBase::joinedStage();
    // The window may still change its size before the first draw, and fitPanel must then measure
    // again.
    stage()->listen(view::Resize, this, &LoginView::fitPanel);
    fitPanel();
}

void LoginView::draw(QPainter& painter)
{
    ViewBase::draw(painter);
    // From here on fitPanel returns at once, so a later resize can't move the groups in the middle
    // of a slide or while the second step is open.
    _wasSeen = true;
}

void LoginView::fitPanel()
{
    if (_wasSeen) // a device that turns changes nothing
        return;
    const auto [width, padding] = measuresFor(stage()->width());
    _panel->setWidth(width);
    for (const auto& group : { _profilGroup, _loginGroup })
        group->resizeTo(width, PanelHeight);
    for (const auto& field : { _loginTI, _pwdTI })
        field->setPadding({ padding, 0, 12, 0 });
    // The fields wait just right of the panel, where goTo expects them: one panel width after the
    // profiles.
    _loginGroup->moveTo(width, 0);
}

void LoginView::choose(const QString& profil)
{
    _profil = profil;
    goTo(LoginStep);
}

// False means that there was no step to go back to. Otherwise the fields and the message are
// emptied for the next user, while _profil keeps its value until another choice replaces it.
// LoginViewMediator compares the login before and after its network check, so emptying it also
// tells that the user has left.
bool LoginView::back()
{
    if (_step == ProfilStep)
        return false;
    goTo(ProfilStep);
    _loginTI->setText({});
    _pwdTI->setText({});
    setMsg({});
    return true;
}

void LoginView::onConnect()
{
    // A field with nothing but spaces counts as filled. The early return keeps CONNECT_EVENT from
    // going out with an empty login or password.
    if (login().isEmpty() || password().isEmpty())
        return setMsg(MISSING_FIELD);
    setMsg({});
    dispatch(CONNECT_EVENT);
}

// Changes the step at once and lets the picture follow. The slide starts from where the groups are
// now, so going back halfway doesn't make them jump.
void LoginView::goTo(Step step)
{
    _step = step;
    _title->setText(step == ProfilStep ? "SELECTIONNEZ VOTRE PROFIL" : "IDENTIFIEZ-VOUS");
    if (!stage())
        return;

    // Both steps move as one strip behind the panel.
    const auto from = _profilGroup->x(), to = step == ProfilStep ? 0 : -_panel->width();
    FrameClock::instance().animate(*this, [=, this](FrameClock::Milliseconds time) {
        const auto part = std::min(1.0, double(time.count()) / SlideTime.count());
        // Fast at first, then slowing down. After 125 of the 250 ms part is 0.5 and eased 0.75:
        // with a panel of 800 the profiles are at -600 and the fields at 200.
        const auto eased = part * (2 - part);
        _profilGroup->moveTo(from + (to - from) * eased, 0);
        _loginGroup->moveTo(_profilGroup->x() + _panel->width(), 0);
        // The slide ends when it has arrived or when another step was chosen meanwhile, whose own
        // slide then moves the groups.
        return part < 1 && _step == step;
    });
}

} // namespace library
