/*
 * Places the marks and shadows that go with a machine, and fades the indicator. The followers read
 * the position of another object in OnLateFrame and set their own from it, while the indicator
 * changes only when show is called. Ring, arrow and indicator get their colour through Paint.
 */
#include "modules/Gizmoro/effects/Followers.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "modules/Gizmoro/map/World.h"

using namespace engine;

namespace Gizmoro {

static void Paint(Renderer& renderer, const Color& color) {
  PropertyBlock paint;
  paint.SetColor("_Color", color);
  renderer.SetPropertyBlock(paint);
}

void SelectionCircle::Fields(FieldVisitor& f) {
  f("rootbone", rootbone), f("ring", ring), f("arrow", arrow), f("charactercolor", charactercolor),
      f("verticalOffset", verticalOffset);
}
void SelectionCircle::OnStart() {
  for (const Ref<Renderer>& one : {ring, arrow}) Paint(*one, charactercolor);
}
void SelectionCircle::OnLateFrame() {
  Vector3 at = rootbone->Position();
  // Rounded to a whole level, so the ring keeps still while the bone moves a little: 1.4 gives 1.
  Owner().SetPosition({at.x, std::nearbyint(at.y) + verticalOffset, at.z});
  arrow->Owner().SetRotation(Quaternion::Euler({0, rootbone->EulerAngles().y, 0}));
}

void BlobShadow::OnLateFrame() {
  constexpr float kOverGround = 0.03f, kShrink = 0.06f;
  Vector3 from = Owner().Parent()->Position();
  from.y -= m_Above;
  // The 0.1 is slack: a parent at 1.95 still counts as on level 2.
  int level = Clamp(FloorToInt(from.y + 0.1f), 0, VoxelChunks::kHeight);
  while (level > 0 && !World::Instance()->Blocks().hasBlockAtPosition(from, level)) --level;
  float height = std::max(0.f, from.y - static_cast<float>(level));
  Owner().SetPosition({from.x, static_cast<float>(level) + kOverGround, from.z});
  // Loses 6 percent for each block of height: 0.7 of its size at 5, and 0.4 from 10 upward.
  Owner().SetLocalScale(size_ * std::max(0.4f, 1 - kShrink * height));
}

void CharacterShadowFollow::OnStart() {
  Owner().SetParent(MirelNavigation::SceneObjectUtil::RootTransform());
}
void CharacterShadowFollow::OnLateFrame() {
  constexpr float kAbove = 2;
  if (!followTransform || !rotationTransform) return;
  Owner().SetRotation(rotationTransform->Rotation());
  Owner().SetPosition(followTransform->Position() + Vector3(0, kAbove, 0));
}

void SpiderLegShadows::OnLateFrame() {
  constexpr float kHeight = 0.5f;
  // Pairs them by index and stops at the shorter list.
  for (size_t i = 0; i < legs.size() && i < shadows.size(); ++i) {
    Vector3 foot = legs[i]->Position();
    shadows[i]->SetPosition({foot.x, kHeight, foot.z});
  }
}

void StretchManIndicator::show(bool shouldShow) {
  // Switched on before it fades in, but off only in a call that finds it already at 0, so the fade
  // out can be seen.
  if (shouldShow)
    Owner().SetActive(true);
  else if (alpha_ <= 0)
    Owner().SetActive(false);
  alpha_ = Clamp01(alpha_ + (shouldShow ? 2 : -4) * Time::DeltaTime());
  Paint(*Get<Renderer>(), Color(1, 1, 1, alpha_));
}

}  // namespace Gizmoro
