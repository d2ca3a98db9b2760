#include "modules/Gizmoro/gui/BackButton.h"

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "modules/Gizmoro/effects/BlockExplosion.h"
#include "modules/Gizmoro/gui/LevelStart.h"
#include "modules/Gizmoro/gui/MainSceneMenu2.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/map/WorldFile.h"
#include "toolkit/pictures/Screenshot.h"
#include "toolkit/screen/FadeQuad.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Gizmoro {

void BackButton::Fields(FieldVisitor& f) {
  f("menu", menu);
  f.Operation("OnClick", this, &BackButton::OnClick);
}

// A world that hasn't been loaded yet is left as it is.
static bool IsLoaded() {
  Ref<LevelStart> start = engine::World::FindFirst<LevelStart>();
  return start && start->levelLoaded;
}

void BackButton::OnClick() {
  constexpr float kAfterBurst = 10;
  if (didClickBack_ || !menu->CanTakePhoto() || BlockExplosion::JustNow(kAfterBurst)) return;
  didClickBack_ = true;
  StartRoutine(Leave());
}

Routine BackButton::Leave() {
  co_await Seconds(Toolkit::FadeQuad::Instance()->FadeOutLoading());
  if (IsLoaded()) Save();
  isSaved_ = true;
  Toolkit::Visit::GoTo("MenuScene");
}

void BackButton::OnPause(bool paused) {
  if (paused) TryForceSave();
}

void BackButton::OnQuit() {
  lastForcedSaveTime_ = -kBetweenSaves;
  TryForceSave();
}

void BackButton::TryForceSave() {
  if (isSaved_ || !IsLoaded() || Time::SinceSceneLoad() < lastForcedSaveTime_ + kBetweenSaves) return;
  lastForcedSaveTime_ = Time::SinceSceneLoad();
  Save();
}

void BackButton::Save() {
  std::string& file = GameState::Instance().levelToLoad;
  const std::string path = WorldFile::NewPath(file);
  try {
    WorldFile::SaveWorld(path, file);
    file = path;
    if (Ref<Texture> picture = Pictures::TakeScreenshot(512))
      Files::Write(path + ".png", picture->EncodePng());
  } catch (const std::exception& e) {
    Log::Error("The world can't be saved: " + std::string(e.what()));
  }
}

}  // namespace Gizmoro
