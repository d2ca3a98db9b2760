/*
 * Adds a developer page that shows the vendor ID on a button and copies it to the clipboard when
 * pressed. Without MIREL_DEBUG the same method is empty, so callers need no condition of their
 * own.
 */
#include "framework/debug/reports/DeviceInfoDevUIDrawer.h"

#ifdef MIREL_DEBUG
#include <memory>

#include "engine/device/Application.h"
#include "framework/debug/overlay/DevUI.h"
#include "framework/device/DeviceUtil.h"

using namespace engine;

namespace MirelDebug {

static void Draw(const std::shared_ptr<bool>& isCopied) {
  const GuiSize wide{.minWidth = 225, .expandWidth = GuiSize::kYes};
  const std::string id = MirelDeviceInfo::DeviceUtil::DeviceInfoPlatform().VendorId();
  Gui::BeginHorizontal();
  Gui::Label("Vendor ID (Android_ID):", wide);
  // While the flag is set, the label takes the button's place.
  if (*isCopied) {
    Gui::Label("Copied!", wide);
  } else if (Gui::Button(id, {.expandWidth = GuiSize::kYes})) {
    Application::SetClipboard(id);
    *isCopied = true;
    // The callback holds its own share of the flag, so the flag is still there when it runs.
    DevUI::Instance()->CallAfter(1, [isCopied] { *isCopied = false; });
  }
  Gui::FlexibleSpace();
  Gui::EndHorizontal();
}

void DeviceInfoDevUIDrawer::DrawIfMirelDebug() {
  auto isCopied = std::make_shared<bool>(false);
  DevUI::AddPage("Device Info", DevUI::Instance().Get(), [isCopied](DevUIPage&) { Draw(isCopied); });
}

}  // namespace MirelDebug
#else
void MirelDebug::DeviceInfoDevUIDrawer::DrawIfMirelDebug() {}
#endif
