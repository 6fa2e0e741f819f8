#pragma once

#include "runtime/values/Value.h"

#include <memory>

namespace books {

// The reader's log: one file for each life of the instance, the ten before it kept. Whoever logs gives
// its label first:
//     Logger::getInstance().log("[ZarnMng]", "asset_id:", count);
// On the interface thread only.
class Logger {
public:
    static Logger& getInstance();
    static void dispose();

    template <class... V>
    void log(const V&... values)
    {
        write({ runtime::Value(values)... });
    }

private:
    Logger() = default;

    void write(const std::vector<runtime::Value>& values);
    QString chooseFolder();

    static std::unique_ptr<Logger> _instance;

    QString _folder; // empty until the application directory is known
    QString _file;
};

} // namespace books
