#pragma once

#include <QImage>

namespace runtime {

// Pictures as large as the screen come and go with every frame and every page, and fresh memory for one costs
// more than painting it. This one takes the memory of one that has gone, and gives it back by itself. Its
// pixels are what they were. For any thread.
QImage reusedImage(QSize size, QImage::Format format = QImage::Format_ARGB32_Premultiplied);

} // namespace runtime
