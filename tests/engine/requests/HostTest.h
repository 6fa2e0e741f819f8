#pragma once

#include "engine/requests/RequestController.h"
#include "reader/OpenBook.h"
#include "runtime/values/Json.h"

#include <gmock/gmock.h>

namespace engine {

// Requests below the engine of an open book, answered by the reader host from its database.
class HostTest : public tests::OpenBook {
protected:
    using Value = runtime::Value;

    // The data of the request, once it is complete.
    template <std::derived_from<ITabroRequest> R>
    Value run(Value parameters = nullptr)
    {
        std::optional<Value> data;
        const auto request = std::make_shared<R>();
        request->setRequest(std::move(parameters));
        runRequest(engine(), request, [&](ITabroRequest& complete) { data = complete.data(); });
        EXPECT_TRUE(QTest::qWaitFor([&] { return data.has_value(); }));
        return data.value_or("never complete");
    }

    // What the rows hold under a key, as JSON.
    static std::string column(const Value& rows, const char* key)
    {
        auto values = Value::list();
        for (const auto& row : rows.items())
            values.append(row[key]);
        return runtime::json::write(values).toStdString();
    }
};

} // namespace engine
