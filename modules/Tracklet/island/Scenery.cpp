#include "modules/Tracklet/island/Scenery.h"

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Tracklet {

void RotateObject::OnFrame() {
  Owner().Rotate(Vector3(static_cast<float>(Xspeed), static_cast<float>(Yspeed), static_cast<float>(Zspeed)) *
                 Time::DeltaTime());
}

void SwayingObject::OnFrame() {
  Ref<Renderer> seen = GetBelow<Renderer>();
  if (!seen || !seen->IsVisible()) return;
  auto turn = static_cast<float>(std::fmod(Time::Now() * Speed, 2 * kPi));
  float degrees = Amplitude * 60 / Speed * std::sin(turn);
  Owner().SetLocalRotation(rest_ * Quaternion::Euler(degrees, 0, 0));
}

void ScrollingUVs::Fields(FieldVisitor& f) {
  f("m_MaterialIndex", materialIndex), f("m_UvAnimationRate", uvAnimationRate),
      f("m_TextureName", textureName);
}
void ScrollingUVs::OnLateFrame() {
  uvOffset_ = uvOffset_ + uvAnimationRate * Time::DeltaTime();
  Ref<Renderer> shown = Get<Renderer>();
  if (shown && shown->Enabled()) shown->OwnMaterial(materialIndex).SetTextureOffset(textureName, uvOffset_);
}

}  // namespace Tracklet
