/*
 * Draws a coloured quad over the whole picture once the last camera has drawn, and changes scenes.
 * Subclasses set color, blackAlpha and draw; OnLateFrame follows the last camera, and
 * DrawScreenQuad reads the values when that camera calls. Leave asks OpenThrough every frame until
 * the navigator accepts, then waits for it to finish.
 */
#include "modules/Periodo/game/ScreenCover.h"

#include "engine/core/Log.h"
#include "engine/render/Graphics.h"
#include "framework/app/toys/SceneDirectors.h"
#include "framework/app/toys/ScopedAssetMap.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "modules/Periodo/sounds/AudioManager.h"

using namespace engine;
using MirelNavigation::SceneNavigator;

namespace Periodo {

void ScreenCover::OnCreate() {
  faidMaterial_ = MakeAsset<Material>("Mirel/Transparent Color");
  quad_ = Mesh::Quad();
}

// Over what the last camera draws, too.
void ScreenCover::OnLateFrame() {
  Camera* last = Camera::All().empty() ? nullptr : Camera::All().back();
  if (!draw || last_ == last) return;
  // The old camera must be let go first, or the cover would be drawn after both.
  heard_.End();
  last_ = last;
  if (last_) heard_.To(last_->afterDraw, this, &ScreenCover::DrawScreenQuad);
}

void ScreenCover::DrawScreenQuad(Camera* camera) {
  if (!draw) return;
  const float width = static_cast<float>(camera->PixelWidth()),
              height = static_cast<float>(camera->PixelHeight());
  // The corners are in pixels and set anew on each draw, since the camera's size can change.
  quad_->positions = {{0, 0}, {0, height}, {width, height}, {width, 0}};
  quad_->RecalculateBounds();
  quad_->Changed();
  faidMaterial_->SetMainColor(color.WithAlpha(Clamp01(blackAlpha)));
  Graphics::DrawNowInPixels(quad_, faidMaterial_);
}

bool OpenThrough(const std::string& scene, const std::string& buffer) {
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  if (!navigator || navigator->IsBusy()) return false;
  // Set before navigating, so that the target is known when the buffer scene opens. A refused
  // attempt just sets it again next time.
  SceneDirector::TargetScene = scene;
  const bool isGoing = navigator->TryNavigateToScene(VornaletApp::ScopedAssetMap::GetSceneReference(buffer),
                                                     nullptr, nullptr, nullptr, true, true);
  if (isGoing) Log::Info("[Periodo] Going to " + scene);
  return isGoing;
}

Routine ScreenCover::Leave(std::string scene, std::string buffer) {
  while (!OpenThrough(scene, buffer)) co_await NextFrame();
  while (SceneNavigator::Instance()->IsBusy()) co_await NextFrame();
  AudioManager::Clear();
}

}  // namespace Periodo
