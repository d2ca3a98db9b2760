/*
 * Decides how demanding the toy may be on this device and whether edges are smoothed. OnStart
 * finds a level from a stored value, a device table or the memory size, then reads how far the
 * trial of smooth edges has come. OnFrame gathers frame times and uses the worst mean to end the
 * trial or lower the level. The quality itself is switched in OnPaused, and the decisions are
 * stored in Preferences for the next start.
 */
#include "modules/Drivlo/game/SystemSettings.h"

#include <algorithm>
#include <numeric>
#include <string_view>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/device/Quality.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/Toy.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/game/Constants.h"

using namespace engine;

namespace Drivlo {

using Level = Device_Performance;
static const std::string kForcedLevel = "drivlo_forcedDeviceLevel", kForceAA = "drivlo_force_aa",
                         kConsideration = "drivlo_AAconsiderationLevel", kPlain = "Vorna Car Quality",
                         kSmooth = "Vorna Car AA";

struct KnownDevice {
  std::string_view model;
  Level level;
  bool rulesOutAA;
};
// The model must match exactly. The last value forbids smooth edges whatever the level.
static constexpr KnownDevice kKnownDevices[] = {{"Amazon Kindle Fire", Level::Medium, true},
                                                {"samsung GT-I8190", Level::Medium, true},
                                                {"HTC HTC Desire X", Level::Medium, true},
                                                {"Amazon KFOT", Level::High, true},
                                                {"samsung SM-T2105", Level::Medium, false},
                                                {"samsung GT-I8160", Level::Medium, false},
                                                {"LGE LG-P700", Level::Low, false},
                                                {"samsung SHV-E250S", Level::High, false},
                                                {"Amazon KFTT", Level::High, false},
                                                {"samsung GT-I9300", Level::High, false},
                                                {"motorola DROID RAZR HD", Level::High, false},
                                                {"Amazon KFJWI", Level::High, false},
                                                {"Amazon KFJWA", Level::High, false},
                                                {"samsung GT-N8020", Level::High, false}};

// --- Smooth edges

void QVSystemSettings::AddQualityLevels() {
  std::vector<Quality::Settings> levels = Quality::Levels();
  // A level is added when no other has its name, so calling this again adds nothing twice.
  for (const Quality::Settings& added : {Quality::Settings{kPlain, 0, 4, 1, 1}, {kSmooth, 4, 4, 1, 1}})
    if (std::none_of(levels.begin(), levels.end(),
                     [&](const Quality::Settings& level) { return level.name == added.name; }))
      levels.push_back(added);
  // A copy is taken before the list is replaced and written back afterwards, so the settings in
  // effect stay as they were.
  const Quality::Settings current = Quality::Current();
  Quality::SetLevels(levels);
  Quality::Current() = current;
}
void QVSystemSettings::TurnOnAA() {
  if (Quality::Current().antiAliasing > 0) return;
  Log::Info("turn AntiA ON");
  Quality::SetLevel(kSmooth);
}
void QVSystemSettings::TurnAAOff() {
  Log::Info("turn AntiA off");
  Quality::SetLevel(kPlain);
}

void QVSystemSettings::PreventShutdown() {
  DeviceAllowAutoShutDown = false;
  Log::Info("Don't allow auto shutdown");
}
void QVSystemSettings::FacadeOnOnWebViewWillAppear() {
  // While this is set, OnPaused leaves the quality alone, since the app is merely behind a web
  // page.
  ExpectedApplicationPause = true;
  Log::Info("QVSystemSettings.FacadeOnOnWebViewWillAppear");
}
void QVSystemSettings::FacadeOnOnWebViewDidDisappear() {
  ExpectedApplicationPause = false;
  Log::Info("QVSystemSettings.FacadeOnOnWebViewDidDisappear");
}

// --- What is known of the device

Level QVSystemSettings::LevelOfMemory(int megabytes) {
  // 800 gives High, 512 Medium, 350 Low and 256 Crap. The borders themselves fall lower: 700 is
  // Medium and 450 is Low, while 300 is still Low.
  if (megabytes > 700) return Level::High;
  if (megabytes > 450) return Level::Medium;
  return megabytes < 300 ? Level::Crap : Level::Low;
}

void QVSystemSettings::FindDeviceLevel() {
  const int forced = Preferences::GetInt(kForcedLevel, -1);
  const SystemFacts& facts = Device::Facts();
  const auto known = std::find_if(std::begin(kKnownDevices), std::end(kKnownDevices),
                                  [&](const KnownDevice& device) { return device.model == facts.model; });
  // A stored level goes before the table and the memory, and StepDown stores its result there. -1
  // means that nothing is stored; other values are brought into the enum's range, so 7 becomes
  // High.
  if (forced != -1) {
    DeviceLevel = static_cast<Level>(Clamp(forced, 0, 3));
  } else if (known != std::end(kKnownDevices)) {
    DeviceLevel = known->level;
    dontUseAA = known->rulesOutAA;
  } else {
    DeviceLevel = LevelOfMemory(facts.memoryMegabytes + facts.graphicsMegabytes);
  }
}

void QVSystemSettings::ConsiderAA() {
  // Without a stored count a High device begins at 2 and a Medium one at 1. OnSceneLoaded adds one
  // per visit that gets past the menu, so the trial is over after one such visit or two.
  if (DeviceLevel >= Level::Medium)
    AAconsiderationInt = Preferences::GetInt(kConsideration, DeviceLevel == Level::High ? 2 : 1);
  dontUseAA = dontUseAA || AAconsiderationInt == 0;
  ShouldTestAA = AAconsiderationInt < 3;
}

// The menu brings one each time it opens; the first one stays.
void QVSystemSettings::OnStart() {
  // A later copy removes its whole object before it can subscribe to scene loading or reset the
  // level.
  if (currentSystemSettings) return Destroy(&Owner());
  currentSystemSettings = this;
  // It leaves its parent first, so that it does not go away together with the menu's objects.
  Owner().SetParent(nullptr);
  Toolkit::Visit::Keep(Owner());
  forceAA = Preferences::GetInt(kForceAA, 0) == 1;
  FindDeviceLevel();
  // This has to follow FindDeviceLevel, because it reads the level and the ban on smooth edges
  // that were set there.
  ConsiderAA();
  menuLevelIndex_ = Scenes::Find(SceneNames::Menu) ? SceneNameDic::IndexOf(SceneNames::Menu) : -1;
  Scenes::OnLoaded().Add(this, &QVSystemSettings::OnSceneLoaded);
}

void QVSystemSettings::OnSceneLoaded(Scene* scene) {
  // Drive and Editor have numbers above the menu's 1 and count as a visit; Intro with 0 does not.
  // Without a menu the limit is -1, and unknown scenes, also -1, still don't count.
  if (SceneNameDic::IndexOf(scene->name) <= menuLevelIndex_ || !ShouldTestAA || visitedLevel_) return;
  visitedLevel_ = true;
  Preferences::SetInt(kConsideration, ++*AAconsiderationInt);
  Preferences::Save();
}

// --- How it runs

void QVSystemSettings::Measure() {
  if (!allowAATesting) return;
  // Twenty frame times make one mean, and the largest mean is kept. These are seconds, so a higher
  // value means a slower toy.
  capturedSmoothFramerates_[capturedFrames_++] = Time::SmoothDeltaTime();
  if (capturedFrames_ < 20) return;
  capturedFrames_ = 0;
  const float sum =
      std::accumulate(std::begin(capturedSmoothFramerates_), std::end(capturedSmoothFramerates_), 0.0f);
  highestAverageFramerate_ = std::max(highestAverageFramerate_, sum / 20);
}

void QVSystemSettings::OnFrame() {
  // With smooth edges forced, nothing is measured and neither the trial nor the level is judged.
  if (forceAA) return;
  Measure();
  const Scene* active = Scenes::Active();
  if (!active) return;
  // On a Medium device a mean above 0.0222 s in the menu, fewer than about 45 frames a second,
  // ends the trial for this visit without storing it.
  if (active->name == SceneNames::Menu && allowAATesting && ShouldTestAA && DeviceLevel == Level::Medium &&
      highestAverageFramerate_ > 0.0222f) {
    ShouldTestAA = false;
    Log::Info("no AA for you: " + std::to_string(Time::SmoothDeltaTime()));
  }
  if (active->name == SceneNames::Drive) JudgeWorld();
}

void QVSystemSettings::JudgeWorld() {
  // While the trial runs, slowness is blamed on smooth edges; the device level is lowered only
  // once it is over.
  if (!ShouldTestAA) return StepDown();
  // 0.04 s is 25 frames a second. The stored 0 rules smooth edges out at the next start, and
  // OnPaused can act on dontUseAA in this visit.
  if (!allowAATesting || highestAverageFramerate_ <= 0.04f) return;
  Preferences::SetInt(kConsideration, 0);
  dontUseAA = true;
}

void QVSystemSettings::StepDown() {
  // A step needs a mean above 0.0666 s, about 15 frames a second. Crap is turned away here, so the
  // subtraction below cannot leave the enum.
  if (!allowDeviceLevelTesting || Time::Now() <= changedDeviceLevelTime_ || DeviceLevel == Level::Crap ||
      highestAverageFramerate_ <= 0.0666f)
    return;
  DeviceLevel = static_cast<Level>(static_cast<int>(*DeviceLevel) - 1);
  // The next step is at least ten seconds away.
  changedDeviceLevelTime_ = Time::Now() + 10;
  Preferences::SetInt(kForcedLevel, static_cast<int>(*DeviceLevel));
  // Listeners are told after the new level is set, so they can read it from DeviceLevel.
  DeviceLevelChangeCallback();
  Preferences::Save();
}

// --- While the app is away

void QVSystemSettings::OnPause(bool paused) { paused ? OnPaused() : OnResumed(); }

// Another quality is chosen where nobody sees the change. The app needn't end for it.
void QVSystemSettings::OnPaused() {
  // The world is saved before any of the early returns, because the app may not come back.
  if (QVEditor::activeEditor) QVEditor::activeEditor->Save();
  const Scene* active = Scenes::Active();
  if (!active || active->name == SceneNames::Intro) return;
  // Measuring stops while the app is away, so that the gap doesn't count as slow frames; OnResumed
  // puts the old values back.
  saveAllowAATesting_ = std::exchange(*allowAATesting, false);
  saveAllowDeviceLevelTesting_ = std::exchange(*allowDeviceLevelTesting, false);
  if (ExpectedApplicationPause) Log::Info("Expected Application Pause");
  if (!DeviceAllowAutoShutDown || ExpectedApplicationPause) return;
  const bool isSmooth = Quality::Current().antiAliasing > 0;
  if (canShutOffAA && dontUseAA && isSmooth) {
    Log::Info("Shutting of AA.");
    Preferences::Save();
    // Smoothing is turned on only at a count of exactly 2. A High device with no stored count has
    // that before its first world, a Medium one after it.
    TurnAAOff();
  } else if (!dontUseAA && ShouldTestAA && AAconsiderationInt == 2 && !isSmooth) {
    Log::Info("Turning on AA.");
    Preferences::Save();
    TurnOnAA();
  }
}

void QVSystemSettings::OnResumed() {
  MusicSettingChangeCallback();
  SoundSettingChangeCallback();
  ForparentsSettingChangeCallback();
  GeneralSettingChangeCallback();
  allowAATesting = saveAllowAATesting_;
  allowDeviceLevelTesting = saveAllowDeviceLevelTesting_;
  // PreventShutdown therefore holds for one pause and has to be called again before the next.
  DeviceAllowAutoShutDown = true;
}

}  // namespace Drivlo
