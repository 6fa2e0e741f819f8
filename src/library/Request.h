#pragma once

#include "runtime/values/Value.h"

#include <vector>

namespace library {

// One argument of a web-service call. Only its value is sent.
struct RequestParameter {
    inline static const QString STRING_TYPE = QStringLiteral("String");
    inline static const QString INT_TYPE = QStringLiteral("Int");
    inline static const QString FLOAT_TYPE = QStringLiteral("Float");
    inline static const QString DATE_TYPE = QStringLiteral("Date");
    inline static const QString BOOLEAN_TYPE = QStringLiteral("Boolean");
    inline static const QString OBJECT_TYPE = QStringLiteral("Object");
    inline static const QString LIST_TYPE = QStringLiteral("List");
    inline static const QString XML_TYPE = QStringLiteral("Xml");

    QString name;
    QString type;
    runtime::Value value;
};

// One web-service call: an action and its arguments, in the order in which the service expects them.
class Request {
public:
    explicit Request(QString name)
        : _name(std::move(name))
    {
    }

    const QString& name() const { return _name; }
    const std::vector<RequestParameter>& parameterList() const { return _parameterList; }
    void addParameter(const QString& name, const QString& type, runtime::Value value)
    {
        _parameterList.push_back({ name, type, std::move(value) });
    }
    QString toString() const { return QStringLiteral("Request:") + _name; }

private:
    QString _name;
    std::vector<RequestParameter> _parameterList;
};

} // namespace library
