#pragma once

#include <QString>

namespace reader {

// What the calculator computes. Operations run in the order of the keys, one at a time; a number typed after
// a result leaves the pending operator as it is, and the equals key repeats the last operation.
class Calcolatrice {
public:
    static constexpr int lung_max = 16; // characters that can be typed
    static constexpr int Sqrt = 0x221A; // every other key acts by the code of its own sign
    static constexpr int Equals = 13;
    static constexpr int Clear = 8;

    void azione(int code); // a key; codes of no key do nothing
    void azzera();
    const QString& txt() const { return _txt; } // what the display shows

private:
    void type(QChar sign);
    void calcola();
    double result() const;
    double shown() const;

    QString _txt = "0";
    double _operando1 = 0;
    double _operando2 = 0;
    int _operatore = 0; // none
    bool _inserisci_nuovo_membro = true; // the next digit begins a number
    bool _calcolo_eseguito = true; // nothing was typed since the last result
};

} // namespace reader
