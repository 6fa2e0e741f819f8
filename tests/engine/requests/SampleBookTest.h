#pragma once

#include "HostTest.h"

#include "reader/Asker.h"

namespace engine {

// Requests about the sample book, whose resources have names.
class SampleBookTest : public HostTest {
protected:
    SampleBookTest() { QFile::copy(TESSARO_BUILD "/samples/terre.zarn", path("book.zarn")); }

    Value idOf(const char* code)
    {
        auto asker = engine().make<tests::Asker>();
        const auto rows = asker->ask("GET_RESOURCES", Value::object({ { "resource_code", code } }));
        engine().remove(asker.get());
        return rows.at(0)["id"];
    }

    // The name of the file at an address, if it is there.
    static std::string fileAt(const Value& address)
    {
        const QFileInfo file(runtime::localFile(address.toText()));
        return file.isFile() ? file.fileName().toStdString() : "no file";
    }
};

} // namespace engine
