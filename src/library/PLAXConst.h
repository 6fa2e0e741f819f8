#pragma once

#include <QString>

// The vocabulary of the publisher's web service.
namespace library::PLAXConst {

inline const QString USER_AUTHENTIFICATION = QStringLiteral("UserAuthentification");
inline const QString USER_GET_PRODUCTS = QStringLiteral("UserGetProducts");

// Access-control types: one for teachers, one for pupils and administrators.
inline const QString ACL_MORTAVE_DRAVELLE = QStringLiteral("ACL_MORTAVE_DRAVELLE");
inline const QString ACL_VUQ = QStringLiteral("ACL_VUQ");

} // namespace library::PLAXConst
