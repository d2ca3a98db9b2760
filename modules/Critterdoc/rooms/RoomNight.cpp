/*
 * Blends the light of the waiting rooms between day and night, following what Shading::Now tells.
 * While the sky value is below 1, each late frame starts from the view's day light, mixes in the
 * night values, adds the lamps of the near rooms and applies the result. The view's own light
 * stays unchanged as the day end of the blend.
 */
#include "modules/Critterdoc/rooms/RoomNight.h"

#include <cmath>
#include <utility>

#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/World.h"
#include "modules/Critterdoc/game/Shading.h"

using namespace engine;

namespace Critterdoc {

static Color Between(const Color& night, const Color& day, const Color& tint) {
  return {Lerp(night.r, day.r, tint.r), Lerp(night.g, day.g, tint.g), Lerp(night.b, day.b, tint.b)};
}

// In the morning others come.
void RoomNight::LightSleepers() {
  for (const Ref<SkinnedMeshRenderer>& skin : Owner().GetAllBelow<SkinnedMeshRenderer>(Inactive::kInclude))
    skin->SetSharedMaterials(std::vector<Ref<Material>>(skin->SharedMaterials().size(), figures_));
}

void RoomNight::OnLateFrame() {
  constexpr float kShadowsAsDrawn = 0.5f;
  const Shading now = Shading::Now();
  Ref<Toolkit::RoomView> view = World::FindFirst<Toolkit::RoomView>();
  if (!view) return;
  if (std::exchange(isNight_, now.sky < 1) != isNight_) {
    for (SceneObject* room : Owner().Children())
      if (Ref<SceneObject> things = room->FindChild("Night")) things->SetActive(isNight_);
    view->light.Apply();
    if (isNight_) LightSleepers();
  }
  if (!isNight_) return;
  // A copy, so that neither the blend nor the lamps pile up from frame to frame.
  Toolkit::RoomLight light = view->light;
  light.ambient = Between(night_.ambient, light.ambient, now.tint);
  light.key = Between(night_.key, light.key, now.tint);
  light.fill = Between(night_.fill, light.fill, now.tint);
  light.sky = Lerp(night_.sky, light.sky, now.sky);
  // A shadow of 0.5 already gives the full day value, 0.25 lies halfway.
  light.dim = Lerp(night_.dim, light.dim, now.shadow / kShadowsAsDrawn);
  constexpr float kSeen = 12;  // four rooms
  for (SceneObject* room : Owner().Children()) {
    Ref<SceneObject> lamp = room->FindChild("Night/Lamp");
    if (!lamp || std::abs(room->Position().x) >= kSeen) continue;
    // The lamp gains what the sky loses: at a sky of 0.25 it has three quarters of its colour.
    light.lamps.push_back({lamp->Position() + lamp_.at, lamp_.reach, lamp_.color * (1 - now.sky)});
  }
  light.Apply();
}

}  // namespace Critterdoc
