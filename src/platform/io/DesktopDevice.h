#pragma once

#include "platform/base/Subscription.h"
#include "platform/io/Device.h"
#include "platform/io/SimulatedStores.h"

union SDL_Event;

namespace kv {

/// A desktop computer. The game is in the background while its window is minimised.
class DesktopDevice : public Device {
public:
    DesktopDevice();
    ~DesktopDevice() override;

    std::optional<std::vector<NetworkInterface>> networkInterfaces() const override;
    MemoryFigures memory() const override;
    void giveBackMemory() override;
    bool openBrowser(const std::string& address) override;
    void keepAwake(bool on) override;
    void quit() override;
    bool isActive() const override { return m_active; }
    // Simulated, for those who play a phone on their desktop.
    std::shared_ptr<ProductStore> openProductStore() override;
    std::shared_ptr<BillingStore> openBillingStore() override;

private:
    static int watchWindow(void* self, SDL_Event* event);
    void reportActivity();

    bool m_active = true;
    bool m_shown = true;  ///< as the window says; told to the game in the next turn
    Subscription m_turn;
    std::shared_ptr<SimulatedProductStore> m_productStore;
    std::shared_ptr<SimulatedBillingStore> m_billingStore;
};

}  // namespace kv
