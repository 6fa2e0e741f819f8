#include "runtime/values/Numbers.h"

#include "runtime/values/Value.h"

#include <charconv>
#include <cmath>
#include <limits>

namespace runtime {

namespace {

// Whole numbers up to here are exact, and by far the most frequent.
constexpr double largestExactWhole = 9007199254740992.0;

QString repeated(QChar character, int count)
{
    return QString(count, character);
}

} // namespace

double decimalNumber(std::string_view text)
{
    const auto notANumber = std::numeric_limits<double>::quiet_NaN();
    const auto digits = text.substr(text.starts_with('-') ? 1 : 0);
    if (digits.empty() || !(digits[0] == '.' || (digits[0] >= '0' && digits[0] <= '9')))
        return notANumber; // also keeps "inf" and "nan" out

    double number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (end != text.data() + text.size() || error == std::errc::invalid_argument)
        return notANumber;
    if (error == std::errc::result_out_of_range) {
        const bool isTiny = digits.starts_with("0.") || digits.find_first_of('-') != digits.npos;
        return std::copysign(isTiny ? 0 : HUGE_VAL, text.starts_with('-') ? -1 : 1);
    }
    return number;
}

QString numberText(double number)
{
    if (std::isnan(number))
        return QStringLiteral("NaN");
    if (std::isinf(number))
        return number > 0 ? QStringLiteral("Infinity") : QStringLiteral("-Infinity");
    if (std::abs(number) <= largestExactWhole && number == std::trunc(number))
        return QString::number(static_cast<qint64>(number));

    char buffer[32];
    if (std::abs(number) >= 1e-6 && std::abs(number) <= largestExactWhole) {
        const auto written = std::to_chars(buffer, buffer + sizeof buffer, number, std::chars_format::fixed);
        return QString::fromLatin1(buffer, written.ptr - buffer);
    }

    // The shortest digits come as "d.ddde±xx"; the point is then set by hand.
    const auto written
        = std::to_chars(buffer, buffer + sizeof buffer, std::abs(number), std::chars_format::scientific);
    const QString scientific = QString::fromLatin1(buffer, written.ptr - buffer);
    const auto exponentAt = scientific.indexOf(u'e');
    const int exponent = scientific.mid(exponentAt + 1).toInt();
    const QString digits = scientific.left(exponentAt).remove(u'.');
    const int count = int(digits.size());

    QString text;
    if (exponent >= 21 || exponent < -6)
        text = scientific.left(exponentAt) + u'e' + QLatin1String(exponent > 0 ? "+" : "")
            + QString::number(exponent);
    else if (exponent < 0)
        text = QLatin1String("0.") + repeated(u'0', -exponent - 1) + digits;
    else if (count <= exponent + 1)
        text = digits + repeated(u'0', exponent + 1 - count);
    else
        text = digits.left(exponent + 1) + u'.' + digits.mid(exponent + 1);
    return number < 0 ? u'-' + text : text;
}

} // namespace runtime
