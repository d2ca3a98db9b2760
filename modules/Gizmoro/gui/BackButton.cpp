#include "modules/Gizmoro/gui/BackButton.h"

#include <chrono>
#include <memory>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Gizmoro/effects/BlockExplosion.h"
#include "modules/Gizmoro/gui/LevelStart.h"
#include "modules/Gizmoro/gui/MainSceneMenu2.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/map/WorldFile.h"
#include "toolkit/screen/FadeQuad.h"
#include "toolkit/threads/CustomThreadPool.h"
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

// Somebody may take the battery out, too: what is built is kept while the building goes on.
void BackButton::OnFrame() {
  if (saving_.valid() && saving_.wait_for(std::chrono::seconds(0)) == std::future_status::ready) EndSave();
  if (saving_.valid() || isSaved_ || !IsLoaded() || Time::SinceSceneLoad() < nextSaveTime_) return;
  if (Gizmoro::World::Instance()->Blocks().Changes() != savedChanges_) BeginSave(false);
}

void BackButton::OnPause(bool paused) {
  if (paused) TryForceSave();
}
void BackButton::OnQuit() {
  lastForcedSaveTime_ = -kBetweenSaves;
  TryForceSave();
}
void BackButton::OnDestroy() { EndSave(); }

void BackButton::TryForceSave() {
  if (isSaved_ || !IsLoaded() || Time::SinceSceneLoad() < lastForcedSaveTime_ + kBetweenSaves) return;
  lastForcedSaveTime_ = Time::SinceSceneLoad();
  Save();
}

void BackButton::Save() {
  EndSave();
  BeginSave(true);
  EndSave();
}

// A world that is saved for the first time needs its picture, too.
void BackButton::BeginSave(bool isLast) {
  const std::string& file = GameState::Instance().levelToLoad;
  savingTo_ = isLast || file.empty() ? WorldFile::NewPath(file) : file;
  savedChanges_ = Gizmoro::World::Instance()->Blocks().Changes();
  nextSaveTime_ = Time::SinceSceneLoad() + kBetweenSaves;
  auto save = std::make_shared<std::packaged_task<void()>>(
      WorldFile::PrepareSave(savingTo_, file, isLast || file.empty()));
  saving_ = save->get_future();
  Toolkit::CustomThreadPool::RunAsync([save] { (*save)(); });
}

void BackButton::EndSave() {
  if (!saving_.valid()) return;
  try {
    saving_.get();
    GameState::Instance().levelToLoad = savingTo_;
  } catch (const std::exception& e) {
    Log::Error("The world can't be saved: " + std::string(e.what()));
  }
}

}  // namespace Gizmoro
