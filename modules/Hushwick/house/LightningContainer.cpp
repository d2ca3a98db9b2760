#include "modules/Hushwick/house/LightningContainer.h"

#include "engine/core/Random.h"
#include "engine/physics2d/Colliders2D.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"

using namespace engine;

namespace Hushwick {

void LightningContainer::OnDisable() {
  Container::OnDisable();
  for (const Ref<MeshAnimator>& flash : GetAllBelow<MeshAnimator>(Inactive::kInclude)) flash->Stop(0);
}

void LightningContainer::StartLitening() {
  StopAllRoutines();
  StartRoutine(Litening());
}

Routine LightningContainer::Litening() {
  struct Step {
    float level, seconds;
  };
  static constexpr Step steps[] = {{0, 0.05f}, {4, 0.05f}, {1, 0.1f}, {2.5f, 0.05f}, {1, 0.2f}};
  for (;;) {
    co_await Seconds(Random::Range(minInterval, maxInterval));
    for (const Ref<MeshAnimator>& flash : GetAllBelow<MeshAnimator>()) {
      flash->SetLoop(0);
      flash->Stop(0);
      flash->Play();
    }
    for (const Step& step : steps) {
      if (RoomsHandler::activeRoom) RoomsHandler::activeRoom->LerpLightingEffect(step.level, step.seconds);
      co_await Seconds(step.seconds);
    }
  }
}

void CUpdatePolyColliderFromAnimation::OnLateFrame() {
  if (!myMeshAnimator_) myMeshAnimator_ = GetBelow<MeshAnimator>();
  Ref<PolygonCollider2D> collider = GetBelow<PolygonCollider2D>();
  if (!collider) collider = Owner().Add<PolygonCollider2D>();
  auto* animation =
      myMeshAnimator_ ? dynamic_cast<MeshAnimationAsset*>(myMeshAnimator_->Animation.Get()) : nullptr;
  int frame = animation ? myMeshAnimator_->CurrentFrame() : -1;
  if (std::exchange(shown_, frame) == frame && std::exchange(of_, animation) == animation) return;
  of_ = animation;
  collider->SetIsTrigger(isTrigger);
  std::vector<Vector2> outline = animation ? animation->GetPolyColliderPoints(frame) : std::vector<Vector2>();
  collider->SetPathCount(outline.empty() ? 0 : 1);
  if (!outline.empty()) collider->SetPath(0, outline);
}

}  // namespace Hushwick
