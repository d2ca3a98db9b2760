/*
 * Changes the device's settings when a toy is activated and puts the app's own back when it is
 * deactivated. OnWillActivateContent notes the old values, applies what the fields ask for and
 * leaves the way back in restore_, which OnDidDeactivateContent takes out and runs.
 */
#include "toolkit/visit/ToyInfo.h"

#include "engine/core/Time.h"
#include "engine/device/Quality.h"
#include "engine/device/Screen.h"
#include "toolkit/visit/BackKey.h"
#include "toolkit/visit/Visit.h"

using namespace engine;
using VornaletApp::PortraitAppHelper;

namespace Toolkit {

void ToyInfo::Fields(FieldVisitor& f) {
  AssetBundlesContentInfo::Fields(f);
  f("isUpright", isUpright), f("usesBackKey", usesBackKey), f("qualityLevel", qualityLevel);
  f("bonesPerVertex", bonesPerVertex), f("lodBias", lodBias);
  f("frameRate", frameRate), f("weakDevices", weakDevices), f("strongDevices", strongDevices);
  f("weakHeight", weakHeight);
}

DeviceLevel ToyInfo::Level() { return level_; }

// The app asks for it again when it didn't come to the end: after a load that failed, too.
void ToyInfo::OnWillActivateContent() {
  AssetBundlesContentInfo::OnWillActivateContent();
  // Undoes an activation that was never followed by a deactivation. Otherwise the values noted
  // below would be the toy's, not the app's.
  restore_();
  Visit::Begin();
  Quality::Settings before = Quality::Current();
  int levelBefore = Quality::Level(), frameRateBefore = Time::TargetFrameRate();
  if (isUpright) PortraitAppHelper::TransitionIntoPortraitApp();
  // Comes before bonesPerVertex and lodBias, so that these have the last word over what the level
  // sets.
  if (qualityLevel >= 0) Quality::SetLevel(qualityLevel);
  BackKey::KeepForToy(usesBackKey);
  if (bonesPerVertex) Quality::Current().bonesPerVertex = bonesPerVertex;
  if (lodBias > 0) Quality::Current().lodBias = lodBias;
  if (frameRate) Time::SetTargetFrameRate(frameRate);
  // Weak is asked first, so a device that passes both filters is Weak. A filter that isn't set
  // decides nothing; without both the level is Usual.
  level_ = weakDevices && weakDevices->Passed()       ? DeviceLevel::Weak
           : strongDevices && strongDevices->Passed() ? DeviceLevel::Strong
                                                      : DeviceLevel::Usual;
  bool isCoarse = weakHeight && level_ == DeviceLevel::Weak;
  if (isCoarse) Screen::SetResolution(weakHeight);
  // The old values are copied in, since the locals are gone when this runs. isUpright and
  // qualityLevel are read again then, so they must not change during the visit.
  restore_ = [this, before, levelBefore, frameRateBefore, isCoarse] {
    if (isUpright) PortraitAppHelper::TransitionOutOfPortraitApp();
    if (qualityLevel >= 0) Quality::SetLevel(levelBefore);
    BackKey::KeepForToy(false);
    Quality::Current() = before;
    Time::SetTargetFrameRate(frameRateBefore);
    if (isCoarse) Screen::SetResolution(1 << 20);  // all that the display has
    level_ = DeviceLevel::Usual;
  };
}

void ToyInfo::OnDidDeactivateContent() {
  AssetBundlesContentInfo::OnDidDeactivateContent();
  std::exchange(restore_, nullptr)();
}

}  // namespace Toolkit
