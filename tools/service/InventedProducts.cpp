/*
 * Builds products from two fixed tables, subjects and levels, and paints a JPEG cover for each
 * distinct title. A running number decides the EAN, the subject and the level of a product; the
 * first product with a title also gives the seed for its cover, which later ones reuse.
 */
#include "service/Product.h"

#include <QtGui>

namespace service {

namespace {

struct Subject {
    const char* title;
    const char* authors;
    QRgb colour;
};

constexpr std::array Subjects{
    Subject{ "Mathématiques", "C. Delmas, H. Roussel", 0x2B6CB0 },
    Subject{ "Français", "M. Aubry", 0xB83280 },
    Subject{ "Histoire", "P. Lenoir, S. Khelifi", 0xB7791F },
    Subject{ "Géographie", "A. Morvan", 0x2F855A },
    Subject{ "Physique", "J. Tissier, N. Bellanger", 0x5A4FCF },
    Subject{ "Sciences de la vie", "L. Carrère", 0x38A169 },
    Subject{ "Anglais", "E. Whitlock, R. Garnier", 0xC53030 },
    Subject{ "Italien", "G. Ferrando", 0x00838F },
    Subject{ "Musique", "T. Vasseur", 0x805AD5 },
    Subject{ "Arts plastiques", "I. Meunier", 0xDD6B20 },
};
constexpr std::array Levels{ "6e", "5e", "4e", "3e", "2de", "1re", "Terminale" };

// The last digit makes the weighted sum of all a multiple of ten.
QString ean13(int number)
{
    // Nine digits, padded with zeros, follow the prefix and make twelve: 900000000 gives
    // 979900000000.
    const auto digits = QString("979%1").arg(number, 9, 10, QChar('0'));
    int sum = 0;
    for (int i = 0; i < digits.size(); ++i)
        sum += digits[i].digitValue() * (i % 2 ? 3 : 1);
    // The weights are 1 and 3 in turn: 979900000000 sums to 9 + 21 + 9 + 27 = 66, so the digit is
    // 4. The outer remainder turns 10 into 0 when the sum is a multiple of ten already.
    return digits + QString::number((10 - sum % 10) % 10);
}

// The centres lie in the lower half of the area, and the rings may reach beyond its edges, where
// they are clipped. Their white is translucent, so the subject's colour shines through.
void drawRings(QPainter& painter, QRandomGenerator& random, const QRect& area)
{
    painter.setBrush(Qt::NoBrush);
    for (int ring = 0; ring < 9; ++ring) {
        const QPoint centre(
            random.bounded(area.width()), area.height() / 2 + random.bounded(area.height() / 2));
        painter.setPen(QPen(QColor(255, 255, 255, 30 + random.bounded(60)), 4 + random.bounded(40)));
        // bounded() excludes its limit: on a cover 360 wide the radius is 30 to 209.
        const int radius = 30 + random.bounded(area.width() / 2);
        painter.drawEllipse(centre, radius, radius);
    }
}

QByteArray drawCover(const Subject& subject, const QString& level, quint32 seed)
{
    QImage cover(360, 480, QImage::Format_RGB32);
    cover.fill(subject.colour);
    QPainter painter(&cover);
    painter.setRenderHint(QPainter::Antialiasing);
    QRandomGenerator random(seed);
    drawRings(painter, random, cover.rect());

    QFont font("Lato");
    font.setPixelSize(40);
    font.setBold(true);
    painter.setFont(font);
    painter.setPen(Qt::white);
    painter.drawText(QRect(28, 32, 304, 160), Qt::TextWordWrap, QString::fromUtf8(subject.title));
    font.setPixelSize(72);
    // The painter has its own copy of the font, so a new size counts only after setting it again.
    painter.setFont(font);
    painter.drawText(QRect(28, 360, 304, 96), Qt::AlignRight | Qt::AlignBottom, level);
    // The painter has to let go of the image before it is saved.
    painter.end();

    QBuffer bytes;
    cover.save(&bytes, "JPEG", 88);
    return bytes.data();
}

} // namespace

std::vector<Product> inventedProducts(int count, const QString& package)
{
    std::vector<Product> products;
    QHash<QString, QByteArray> covers; // many products share a title, and then its cover as well
    for (int number = 0; number < count; ++number) {
        // The subject changes with every product, the level after every ten: number 13 is
        // "Géographie 5e". After 70 products the titles repeat, but the EANs go on.
        const auto& subject = Subjects[number % Subjects.size()];
        const QString level = Levels[number / Subjects.size() % Levels.size()];

        Product product;
        product.ean13 = ean13(900'000'000 + number); // far from the numbers of the sample books
        product.uid = "P-" + product.ean13;
        product.title = QString::fromUtf8(subject.title) + " " + level;
        product.authors = QString::fromUtf8(subject.authors);
        product.package = package;
        // Looking up a new title inserts an empty entry, which is the sign that its cover is still
        // to be painted. The reference holds because nothing else is inserted during this round.
        auto& cover = covers[product.title];
        if (cover.isEmpty())
            cover = drawCover(subject, level, quint32(number));
        product.coverBytes = cover;
        products.push_back(std::move(product));
    }
    return products;
}

} // namespace service
