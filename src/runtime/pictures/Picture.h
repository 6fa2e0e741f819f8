#pragma once

#include <QByteArray>
#include <QSizeF>

#include <limits>
#include <memory>

class QPainter;
class QString;

namespace runtime {

class Animation;

// A picture of any kind, read and checked: its size is known before anything is drawn. Never changes,
// and any thread may draw it.
class Picture {
public:
    using Ptr = std::shared_ptr<const Picture>;

    // PNG, JPEG, GIF, SVG or a vector movie, told apart by the content alone. Nothing that the content
    // names is fetched or run. None, with the reason, when it is no picture or an unreasonably large one.
    // Of a photograph no more pixels are kept than asked for; its size stays.
    static constexpr auto AllPixels = std::numeric_limits<qint64>::max();
    static Ptr read(const QByteArray& bytes, QString* error = nullptr, qint64 mostPixels = AllPixels);

    virtual ~Picture() = default;

    virtual QSizeF size() const = 0; // as declared, in its own units
    virtual void draw(QPainter& painter) const = 0; // from the origin, in its own units
    virtual qsizetype bytes() const = 0; // of memory, roughly
    virtual bool blends() const { return false; } // some of its colours multiply with what lies beneath
    virtual std::shared_ptr<Animation> play() const { return nullptr; } // none: it stands still
};

} // namespace runtime
