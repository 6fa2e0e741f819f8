#pragma once

#include "books/Singleton.h"
#include "runtime/values/Value.h"

namespace books {

// The reader's log: one file for each life of the instance, the ten before it kept. Whoever logs gives
// its label first:
//     Logger::getInstance().log("[ZarnMng]", "asset_id:", count);
// On the interface thread only.
class Logger : public Singleton<Logger> {
public:
    template <class... V>
    void log(const V&... values)
    {
        write({ runtime::Value(values)... });
    }

private:
    friend Singleton;
    Logger() = default;

    void write(const std::vector<runtime::Value>& values);
    QString chooseFolder();

    QString _folder; // empty until the application directory is known
    QString _file;
};

} // namespace books
