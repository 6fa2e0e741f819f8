#pragma once

#include <QString>

#include <deque>
#include <optional>
#include <string_view>
#include <vector>

namespace books {

// One item of "XML/res.xml", as the file describes it.
struct ResourceItem {
    struct Window {
        double x = 0;
        double y = 0;
        double width = 0;
        double height = 0;
        double rotation = 0;
    };
    struct File {
        QString name;
        std::vector<std::pair<std::string_view, double>>
            numbers; // where it stands; only those that are given
    };

    static std::optional<std::deque<ResourceItem>> readAll(const QByteArray& xml); // none when it is damaged

    QString id;
    QString type;
    QString icon;
    QString category;
    QString display;
    QString title;
    QString resource_file;
    QString launcher_file;
    std::optional<Window> capture_window;
    File background_image;
    File captions_file;
};

} // namespace books
