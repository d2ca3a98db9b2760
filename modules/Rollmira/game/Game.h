#pragma once
// The restaurant. It gives fingers to what they touch, and knows the managers.
#include <vector>

#include "engine/audio/AudioClip.h"
#include "modules/Rollmira/game/Touchable.h"
#include "toolkit/loop/RootBehaviour.h"
#include "toolkit/pictures/PhotoFrame.h"
#include "toolkit/pictures/Popup.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Rollmira {

class CharacterManager;
class StationManager;

// In the order of the scene's list.
enum class Sound : uint8_t {
  Take,
  Place,
  Cut,
  Pour,
  Serve,
  Munch,
  Like,
  Love,
  Dislike,
  Hate,
  Hot,
  Fire,
  Hello,
  Bye,
  Poke,
  Roll,
  Rolled
};

class Game : public Toolkit::RootBehaviour<Game> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void NavigateToProject();
  void TakePhoto();
  void Setup() override;

  static void Play(Sound sound, float pitch = 1);
  engine::Vector2 Finger() const { return finger_; }  // where the last one was

  engine::Ref<StationManager> stationManager;
  engine::Ref<CharacterManager> characterManager;

 private:
  void Route(Toolkit::STTouch& touch);
  void ShowControls(bool show);
  engine::Ref<Touchable> FindTaker(engine::Vector2 at) const;
  bool IsHeld(const Touchable& one) const;
  std::vector<engine::Ref<engine::AudioClip>> sounds;
  engine::Ref<Pictures::PhotoFrame> photoFrame;
  std::vector<engine::Ref<Pictures::Popup>> controls;
  Toolkit::STTouchProxy touches_;
  Toolkit::TouchList active_;
  engine::Vector2 finger_;
};

}  // namespace Rollmira
