#include "modules/Gizmoro/saves/WorldSaver.h"

#include <chrono>
#include <memory>

#include "engine/core/Time.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "modules/Gizmoro/game/LevelStart.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/saves/WorldFile.h"
#include "toolkit/threads/CustomThreadPool.h"

using namespace engine;

namespace Gizmoro {

// A world that hasn't been loaded yet is left as it is. During the flight no machine is chosen.
bool WorldSaver::IsLoaded() {
  Ref<LevelStart> start = engine::World::FindFirst<LevelStart>();
  return start && start->levelLoaded && start->CameraPanDone;
}

void WorldSaver::OnFrame() {
  if (saving_.valid() && saving_.wait_for(std::chrono::seconds(0)) == std::future_status::ready) EndSave();
  if (saving_.valid() || isOver_ || !IsLoaded() || Time::SinceSceneLoad() < nextSaveTime_) return;
  if (World::Instance()->Blocks().Changes() != savedChanges_) BeginSave(false);
}

void WorldSaver::OnPause(bool paused) {
  if (paused) TryForceSave();
}
void WorldSaver::OnQuit() {
  lastForcedSaveTime_ = -kBetweenSaves;
  TryForceSave();
}
void WorldSaver::TryForceSave() {
  if (!IsLoaded()) return;
  const bool isKept = World::Instance()->Blocks().Changes() == savedChanges_;
  if (isKept && Time::SinceSceneLoad() < lastForcedSaveTime_ + kBetweenSaves) return;
  lastForcedSaveTime_ = Time::SinceSceneLoad();
  Save();
}

void WorldSaver::Save() {
  if (isOver_ || !IsLoaded()) return;
  EndSave();
  BeginSave(true);
  EndSave();
}
void WorldSaver::SaveLast() {
  Save();
  isOver_ = true;
  if (savedChanges_ == -1) WorldFile::KeepForLater(GameState::Instance().levelToLoad);
}

// A world that is saved for the first time needs a picture, too.
void WorldSaver::BeginSave(bool withPicture) {
  const std::string& file = GameState::Instance().levelToLoad;
  withPicture = withPicture || file.empty();
  savingTo_ = withPicture ? WorldFile::NewPath(file) : file;
  savedChanges_ = World::Instance()->Blocks().Changes();
  nextSaveTime_ = Time::SinceSceneLoad() + kBetweenSaves;
  auto save =
      std::make_shared<std::packaged_task<bool()>>(WorldFile::PrepareSave(savingTo_, file, withPicture));
  saving_ = save->get_future();
  Toolkit::CustomThreadPool::RunAsync([save] { (*save)(); });
}

// A world that was refused may have its new name already. It is tried again after a while.
void WorldSaver::EndSave() {
  if (!saving_.valid()) return;
  if (!saving_.get()) savedChanges_ = -1;
  if (Files::Exists(savingTo_)) GameState::Instance().levelToLoad = savingTo_;
}

}  // namespace Gizmoro
