/*
 * Small components that don't depend on each other. Some act once, when created or started: they
 * set a scale or a position, remove their object or start animations. The others keep following
 * something: colours change by interval, the clock reads the time each frame, and the shape and
 * the shadow wait for the late frame to use the object's position.
 */
#include "modules/Critterdoc/game/SceneParts.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Critterdoc {

void ChangeColorOfMat::Fields(FieldVisitor& f) {
  f("MyColors", MyColors), f("interval", interval), f("RendererWithMat", RendererWithMat);
  f.Operation("StartDisco", this, &ChangeColorOfMat::StartDisco);
  f.Operation("StopDisco", this, &ChangeColorOfMat::StopDisco);
}

Routine ChangeColorOfMat::AlternateColors() {
  // The wait comes before the change, so the first colour shows after one interval. Without
  // colours the routine ends at once.
  for (size_t i = 0; !MyColors.empty(); i = (i + 1) % MyColors.size()) {
    co_await Seconds(interval);
    RendererWithMat->SharedMaterial()->SetMainColor(MyColors[i]);
  }
}

void ClockBehaviour::OnFrame() {
  int64_t now = Clock::UtcMilliseconds();
  constexpr int64_t kMinute = 60000, kDay = 24 * 60 * kMinute;
  // Local time since midnight. At 23:30 UTC with an offset of 60 minutes this is 30 minutes, so
  // the hour hand stands at -15 degrees and the minute hand at -180.
  int64_t today = (now + Clock::UtcOffsetMinutes(now) * kMinute) % kDay;
  float minutesOfDay = static_cast<float>(today) / static_cast<float>(kMinute);
  hours->SetLocalEulerAngles({0, minutesOfDay / 60 * -30, 0});
  minutes->SetLocalEulerAngles({0, minutesOfDay * -6, 0});
}

void MakePixelPerfectStandalone::Fields(FieldVisitor& f) {
  f("baseOrthoSize", baseOrthoSize), f("baseTargetScreenHeight", baseTargetScreenHeight),
      f("customScale", customScale);
}
void MakePixelPerfectStandalone::OnCreate() {
  // An orthographic size is half the visible height, hence the 2. The defaults give 10 / 1136,
  // about 0.0088 units for a pixel.
  Owner().SetLocalScale(customScale * baseOrthoSize * 2 / baseTargetScreenHeight);
}

void RemoveIfNotVisible::OnStart() {
  Ref<Camera> camera = Camera::Main();
  if (!camera) return;
  Vector3 share = camera->WorldToViewport(Owner().Position());
  // Only the object's position counts, not its extent; one exactly on the edge stays.
  if (share.x < 0 || share.x > 1 || share.y < 0 || share.y > 1) Destroy(&Owner());
}

void SetDHPos2Cam::OnStart() {
  Ref<Camera> camera = Camera::Main();
  if (!camera) return;
  Vector3 place = camera->Owner().Position();
  Owner().SetPosition({Owner().Position().x, place.y, place.z});
}

void LoaderAnim::OnStart() {
  LoaderAnims = GetAllBelow<SpriteAnimsHelper>();
  for (const Ref<SpriteAnimsHelper>& helper : LoaderAnims) helper->Play({});
}

void ShapeByPlace::Fields(FieldVisitor& f) {
  f("skin", skin), f("shapeX", shapeX), f("shapeY", shapeY), f("perUnit", perUnit), f("atRest", atRest);
}
void ShapeByPlace::OnCreate() { home_ = Owner().LocalPosition(); }
void ShapeByPlace::OnLateFrame() {
  // Measured from the place at creation: with perUnit 100, a way of 0.25 adds 25 to the weight at
  // rest.
  Vector3 way = (Owner().LocalPosition() - home_) * perUnit;
  for (const auto& [shape, weight] : {std::pair(&shapeX, way.x), std::pair(&shapeY, way.y)}) {
    const std::vector<BlendShape>& shapes = skin->SharedMesh()->blendShapes;
    for (size_t i = 0; i < shapes.size(); ++i)
      if (shapes[i].name == *shape)
        skin->SetBlendShapeWeight(static_cast<int>(i), Clamp(atRest + weight, -100.f, 100.f));
  }
}

void ShadowBelow::OnLateFrame() {
  constexpr float kFull = 1, kLeast = 0.5f;  // a smaller one looks like a hole
  float here = Owner().Position().y, above = here - height - lift;
  // With the default height, lift and reach, an object at -2.26 is 1.5 above the tray, which gives
  // a share of about 0.67. Beyond 1.75 the share falls under kLeast and the size becomes zero.
  float share = 1 - InverseLerp(kFull, reach, above);
  // So near that it isn't made smaller once more.
  float plane = here - std::min(above, kFull);
  shadow_.Tick(Owner(), share < kLeast ? Vector3() : size * share, plane);
  if (shadow_.IsOf(Owner())) shadow_->SetShadowOffset({0, height - plane, 0});
}

}  // namespace Critterdoc
