#pragma once

#include "engine/players/frame/WindowFactory.h"
#include "engine/players/gallery/GalleryView.h"
#include "engine/requests/GalleryDataRequest.h"

namespace engine {

using GalleryFactory
    = WindowFactory<GalleryView, GalleryDataRequest, BookApplicationEvent::GALLERY_DATA_RESULT>;

} // namespace engine
