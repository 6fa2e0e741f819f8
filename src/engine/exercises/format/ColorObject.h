#pragma once

#include <QString>

namespace engine {

// A colour for marking words. Saved answers and files of exercises know it by its name.
struct ColorObject {
    QString name;
    quint32 color;

    static const ColorObject* getColorObjectByName(const QString& name); // in any case; null: there is none
};

} // namespace engine
