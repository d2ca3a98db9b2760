#pragma once
// Keeps the world that is open: beside the frame while the child builds, and at once when the app goes away.
#include <future>
#include <string>

#include "engine/scene/Component.h"

namespace Gizmoro {

class WorldSaver : public engine::Component {
 public:
  void OnFrame() override;
  void OnDestroy() override { EndSave(); }
  void OnPause(bool paused) override;
  void OnQuit() override;
  void Save();      // now, with a new picture
  void SaveLast();  // nothing is saved after it

 private:
  static bool IsLoaded();
  void TryForceSave();  // at most every ten seconds while nothing is built
  void BeginSave(bool withPicture);
  void EndSave();  // waits for it
  static constexpr double kBetweenSaves = 10;
  double lastForcedSaveTime_ = -kBetweenSaves, nextSaveTime_ = kBetweenSaves;
  int savedChanges_ = 0;  // -1: what there is isn't saved yet
  bool isOver_ = false;
  std::string savingTo_;
  std::future<bool> saving_;
};

}  // namespace Gizmoro
