/*
 * Turns key codes into the text of a display, with two operands and one pending operator. Typing
 * builds the second operand; an operator key computes what is pending before it takes effect, and
 * each result becomes the first operand. Keys 2 + 3 * show 5 at the last of them.
 */
#include "reader/tools/Calcolatrice.h"

#include "runtime/values/Value.h"

#include <cmath>

namespace reader {
namespace {

constexpr int Delete = 127;

}

void Calcolatrice::azzera()
{
    *this = {};
}

void Calcolatrice::azione(int code)
{
    switch (code) {
    case Clear:
    case Delete:
        return azzera();
    case Equals:
        return calcola();
    case ',':
    case '.':
        return type('.');
    case '+':
    case '-':
    case '*':
    case '/':
        // Right after a result there is nothing to compute, so another operator key only replaces
        // the pending one.
        if (!_calcolo_eseguito)
            calcola();
        _operatore = code;
        return;
    case Sqrt:
        _operatore = Sqrt;
        return calcola();
    default:
        if (code >= '0' && code <= '9')
            type(QChar(code));
    }
}

void Calcolatrice::type(QChar sign)
{
    if (std::exchange(_inserisci_nuovo_membro, false)) {
        _operando1 = shown();
        _txt = "0";
    }
    const bool isSecondPoint = sign == '.' && _txt.contains('.');
    if (_txt.size() < lung_max && !isSecondPoint)
        _txt = _txt == "0" && sign != '.' ? QString(sign) : _txt + sign;
    // Kept after a result, which lets equals repeat: 2 + 3 = gives 5, and the next equals adds 3
    // again for 8.
    _operando2 = shown();
    _calcolo_eseguito = false;
}

void Calcolatrice::calcola()
{
    _calcolo_eseguito = true;
    _inserisci_nuovo_membro = true;
    if (_operatore)
        _txt = runtime::numberText(result());
    _operando1 = shown();
}

double Calcolatrice::result() const
{
    switch (_operatore) {
    case '+':
        return _operando1 + _operando2;
    case '-':
        return _operando1 - _operando2;
    case '*':
        return _operando1 * _operando2;
    case '/':
        return _operando1 / _operando2;
    default:
        return std::sqrt(shown());
    }
}

double Calcolatrice::shown() const
{
    return runtime::Value(_txt).toNumber();
}

} // namespace reader
