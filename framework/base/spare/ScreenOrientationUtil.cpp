#include "framework/base/spare/ScreenOrientationUtil.h"

#include "engine/core/EnumNames.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"

using namespace engine;

namespace MirelUtils {

static void AllowRotation(bool wide, bool upright) {
  Screen::AllowRotationTo(ScreenOrientation::kLandscapeLeft, wide);
  Screen::AllowRotationTo(ScreenOrientation::kLandscapeRight, wide);
  Screen::AllowRotationTo(ScreenOrientation::kPortrait, upright);
  Screen::AllowRotationTo(ScreenOrientation::kPortraitUpsideDown, upright);
}

void ScreenOrientationUtil::Initialize(ScreenDirection direction) {
  s_Earlier.clear();
  ChangeDirection(direction);
}

void ScreenOrientationUtil::ChangeDirection(ScreenDirection direction) {
  s_Current = direction;
  bool wide = direction == ScreenDirection::Horizontal;
  AllowRotation(false, false);
  Screen::SetOrientation(wide ? ScreenOrientation::kLandscapeLeft
                              : ScreenOrientation::kPortrait);  // turns at once
  AllowRotation(wide, !wide);
  Screen::SetOrientation(ScreenOrientation::kAutoRotation);
  DirectionChanged(direction);
}

void ScreenOrientationUtil::PushChange(ScreenDirection direction) {
  s_Earlier.push_back(s_Current);
  ChangeDirection(direction);
}

void ScreenOrientationUtil::PopChange() {
  if (s_Earlier.empty())
    return Log::Warning("[ScreenOrientationUtil] PopChange called without a previous PushChange");
  ScreenDirection earlier = s_Earlier.back();
  s_Earlier.pop_back();
  ChangeDirection(earlier);
}

std::string ScreenSettings::ToString() const {
  return Format(
      "Orientation: {0}\nAutorotateToLandscapeLeft: {1}\nAutorotateToLandscapeRight: "
      "{2}\nAutorotateToPortrait: {3}\n"
      "AutorotateToPortraitUpsideDown: {4}",
      NameOf(Orientation), AutorotateToLandscapeLeft, AutorotateToLandscapeRight, AutorotateToPortrait,
      AutorotateToPortraitUpsideDown);
}

}  // namespace MirelUtils
