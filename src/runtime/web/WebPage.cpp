#include "runtime/web/WebPage.h"

#include <QCoreApplication>
#include <QLibrary>
#include <QOpenGLContext>

QT_BEGIN_NAMESPACE
Q_GUI_EXPORT void qt_gl_set_global_share_context(QOpenGLContext* context);
QT_END_NAMESPACE

namespace runtime {
namespace {

WebPage::Make replacement = nullptr;

QLibrary& engine()
{
    static QLibrary module(QCoreApplication::applicationDirPath() + "/libtessaro_web");
    if (module.isLoaded())
        return module;

    // The engine insists on a context that all windows share, and only looks whether there is one: pages are
    // drawn without the graphics card. A real one would slow down each start of the application, and the
    // first page would make its window anew. It outlives everything that might look for it.
    static auto* context = new QOpenGLContext;
    if (!QOpenGLContext::globalShareContext())
        qt_gl_set_global_share_context(context);

    if (!module.load())
        qWarning("Web pages can't be shown: %s", qPrintable(module.errorString()));
    return module;
}

std::unique_ptr<WebPage> make(const char* function, const WebPage::Accepts& accepts)
{
    const auto make = replacement ? replacement : reinterpret_cast<WebPage::Make>(engine().resolve(function));
    return std::unique_ptr<WebPage>(make ? make(accepts) : nullptr);
}

} // namespace

std::unique_ptr<WebPage> WebPage::create(const Accepts& accepts)
{
    return make("makeWebPage", accepts);
}

std::unique_ptr<WebPage> WebPage::createMovie(const Accepts& accepts)
{
    return make("makeMoviePage", accepts);
}

void WebPage::replace(Make make)
{
    replacement = make;
}

} // namespace runtime
