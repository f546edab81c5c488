/*
 * Holds the program's one device; `device` makes a desktop whenever none is set, also after
 * `setDevice` was given null.
 */
#include "platform/io/Device.h"

#include "platform/io/DesktopDevice.h"

namespace kv {

namespace {
std::shared_ptr<Device>& current() {
    static std::shared_ptr<Device> theDevice;
    return theDevice;
}
}  // namespace

Device& device() {
    if (!current()) current() = std::make_shared<DesktopDevice>();
    return *current();
}

void setDevice(std::shared_ptr<Device> device) {
    current() = std::move(device);
}

}  // namespace kv
