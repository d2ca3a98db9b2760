#pragma once
// Plays and stops all effects of an object and everything below it.
#include "engine/scene/World.h"

namespace Periodo {

class EffectGroup : public engine::Component {
 public:
  void OnStart() override { ShowOthers(); }
  void Play();
  void Stop();

 private:
  void ShowOthers();  // what has no particles of its own is seen only while it plays
  bool playing_ = false;
};

void PlayAt(const engine::Ref<engine::SceneObject>& effect, const engine::Vector3& at);

}  // namespace Periodo
