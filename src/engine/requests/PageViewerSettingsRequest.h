#pragma once

#include "engine/requests/SettingsRequest.h"

namespace engine {

// How the pages of the book are shown: a document with `page_display` and `enable_half_page`.
class PageViewerSettingsRequest : public SettingsRequest {
public:
    PageViewerSettingsRequest()
        : SettingsRequest("pageviewer")
    {
    }
};

} // namespace engine
