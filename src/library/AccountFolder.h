#pragma once

#include "library/UserVo.h"

namespace library {

// Where an account keeps what it makes in its books. Empty: the folder can't be made.
//
// All accounts once shared one place. What still lies there goes to the first pupil or teacher who asks.
QString accountFolder(const UserVo& user);

} // namespace library
