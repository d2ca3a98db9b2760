#include "framework/device/VersionDisplayUtil.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Application.h"
#include "engine/device/Screen.h"
#include "engine/gui/Gui.h"
#include "engine/input/Input.h"
#include "framework/base/AnalyticsService.h"
#include "framework/delivery/platform/PlatformSettings.h"
#include "framework/delivery/platform/ProductInfo.h"

using namespace engine;

namespace MirelVersionUtil {

static constexpr int kFingers = 3;
static constexpr float kHoldSeconds = 3, kDisplaySeconds = 10;

void VersionDisplayUtil::OnStart() {
  using MirelPlatform::PlatformUtil;
  auto product = PlatformUtil::GetSettings<MirelPlatform::ProductInfo>();
  VersionText = product ? Format("{0}.{1} ({2}) built with Host {3}", product->Version, product->Build,
                                 NameOf(PlatformUtil::ActivePlatform), Application::kEngineVersion)
                        : "Version info not found.";
}

void VersionDisplayUtil::OnFrame() {
  bool isHeld = Input::TouchCount() >= kFingers;
  if (isHeld == m_IsHeld) return;
  m_IsHeld = isHeld;
  m_Hold.Stop();
  if (isHeld) m_Hold = StartRoutine(Hold());
}

Routine VersionDisplayUtil::Hold() {
  co_await Seconds(kHoldSeconds);
  StartRoutine(Show());
}
Routine VersionDisplayUtil::Show() {
  MirelAnalytics::AnalyticsService::TrackEvent("Display Version");
  StartGui();
  Display = true;
  m_DisplayExpiry = std::max(m_DisplayExpiry, Time::Now() + kDisplaySeconds);
  while (Time::Now() < m_DisplayExpiry) co_await NextFrame();
  Display = false;
}

void VersionDisplayUtil::OnGui() {
  if (!Display) return;
  static const GuiStyle style = [] {
    GuiStyle bold = Gui::Skin().label;
    bold.fontSize = 24;
    bold.fontStyle = FontStyle::kBold;
    bold.wordWrap = bold.stretchWidth = false;
    return bold;
  }();
  float scale = Gui::Scale(), top = Screen::Height() - Screen::SafeArea().YMax();
  Gui::BeginArea({0, top / scale, Screen::Width() / scale, Screen::Height() / scale});
  Gui::BeginHorizontal(&Gui::Skin().box);
  Gui::FlexibleSpace();
  Gui::Label(VersionText, {}, &style);
  Gui::FlexibleSpace();
  Gui::EndHorizontal();
  Gui::EndArea();
}

}  // namespace MirelVersionUtil
