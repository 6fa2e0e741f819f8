#pragma once

#include <QByteArray>

#include <random>
#include <vector>

namespace fuzz {

// Damages sound files in the ways that real damage and ill will do.
class Damage {
public:
    explicit Damage(std::vector<QByteArray> seeds);

    QByteArray next();

private:
    qsizetype upTo(qsizetype count); // 0 when there is none
    QByteArrayView piece(const QByteArray& bytes);
    void once(QByteArray& bytes);

    std::vector<QByteArray> _seeds;
    std::mt19937 _random; // begins alike each time: what fails once fails again
};

} // namespace fuzz
