/*
 * Lists the fields of a marker's track, reads its frames and works out their rotation, where a
 * mirrored frame takes its angle from Skew instead of Rotation.
 */
#include "framework/pictures/spare/MarkerAnimation.h"

#include <cmath>

#include "engine/core/Text.h"
#include "framework/pictures/flipbooks/AnimationVersion.h"

using namespace engine;

namespace MirelMesh {

void MarkerAnimationFrame::Fields(FieldVisitor& f) {
  f("Active", Active), f("Position", Position), f("Rotation", Rotation), f("Scale", Scale), f("Skew", Skew);
}

// A mirrored marker comes as a skew of half a turn.
bool MarkerAnimationFrame::IsFlipped() const {
  if (Skew.SqrLength() < 1e-10f) return false;
  // Skews of 0 and 180 give 1, a mirror; 180 and 180 give 2, which isn't one.
  return std::nearbyint((std::abs(Skew.x) + std::abs(Skew.y)) / 180) == 1;
}

Vector3 MarkerAnimationFrame::GetEulerAngles() const {
  // Half a turn about x does the mirroring.
  return IsFlipped() ? Vector3(180, 0, Skew.y) : Vector3(0, 0, Rotation);
}

void MarkerAnimation::Fields(FieldVisitor& f) {
  f("m_Flip", Flip), f("m_Frames", Frames), f("m_FramesPerSecond", FramesPerSecond),
      f("m_PixelsPerMeter", PixelsPerMeter);
  f("m_Version", Version);
}

MarkerAnimationFrame MarkerAnimation::FrameAt(int index) const {
  return index >= 0 && index < static_cast<int>(Frames.size()) ? Frames[static_cast<size_t>(index)]
                                                               : MarkerAnimationFrame();
}

void MarkerAnimation::ResetVersion() {
  // "Wave" with 12 frames gives "Wave_12_" and then the stamp.
  Version = Format("{0}_{1}_{2}", Name(), Frames.size(), VersionStamp());
}

}  // namespace MirelMesh
