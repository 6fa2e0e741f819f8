/*
 * Takes the first row that has assets, asks for the file of its first asset and ends with the
 * parsed document.
 */
#include "engine/requests/SettingsRequest.h"

namespace engine {

void SettingsRequest::start()
{
    ask(Ask::SETTING_REQUEST, { { "type", _type } }, [this](const Value& rows) {
        for (const auto& row : rows.items()) {
            if (row["assets"].size() == 0)
                continue;
            return ask(Ask::FILE_REQUEST, { { "asset", row["assets"].at(0) } }, [this](const Value& file) {
                readXml(file, [this](const Xml::Ptr& settings) { finish(settings); });
            });
        }
        // Reached only when no row has an asset.
        finish(nullptr);
    });
}

} // namespace engine
