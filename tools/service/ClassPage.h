#pragma once

namespace service {

extern const char ClassPage[]; // with CALL_ADDRESS and USER to be filled in

} // namespace service
