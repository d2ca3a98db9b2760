#pragma once
// The way back to the worlds; the world is saved, with a picture. It is saved beside the frame, too, while
// the child builds.
#include <future>
#include <string>

#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace Gizmoro {

class MainSceneMenu2;

class BackButton : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnDestroy() override;
  void OnPause(bool paused) override;
  void OnQuit() override;
  void OnClick();

 private:
  void TryForceSave();  // at most every ten seconds
  engine::Routine Leave();
  void Save();
  void BeginSave(bool isLast);
  void EndSave();  // waits for it
  engine::Ref<MainSceneMenu2> menu;
  bool didClickBack_ = false, isSaved_ = false;
  static constexpr double kBetweenSaves = 10;
  double lastForcedSaveTime_ = -kBetweenSaves, nextSaveTime_ = kBetweenSaves;
  int savedChanges_ = 0;
  std::string savingTo_;
  std::future<void> saving_;
};

}  // namespace Gizmoro
