/*
 * Declares the root object through which the rest of the game reaches its managers, sounds and
 * fingers. Managers are public references that Fields fills from the scene, while the handling of
 * touches stays private. Code that holds a finger may hand it on with PassTouch.
 */
#pragma once
// The restaurant. It gives fingers to what they touch, and knows the managers.
#include <span>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/core/Fields.h"
#include "modules/RollmiraFlat/game/Touchable.h"
#include "toolkit/loop/RootBehaviour.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace RollmiraFlat {

// Forward declarations keep the managers' headers out of this one; code that calls a manager
// includes its header itself.
class CameraManager;
class CharacterManager;
class FoodManager;
class GUIManager;
class ParticleEffectsManager;
class StationManager;
class TrayManager;

// In the order of the scene's list.
enum class Sound : uint8_t {
  // The value is the index into sounds, so a sound put in between shifts all that follow, in the
  // scene's list and in EnumNames.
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
  Rolled,
  Slide,
  Zoom,
  Tray,
  Trash,
  Plop,
  Bell,
  Snore,
  Plate,
  Noise
};
// The argument only picks the overload; its value is not used.
std::span<const engine::EnumName> EnumNames(Sound);

class Game : public Toolkit::RootBehaviour<Game> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateSetup() override;

  // Static, so callers need no check for a running game.
  static void Play(Sound sound, float pitch = 1, float volume = 1);
  engine::Vector2 Finger() const { return finger_; }  // where the last one was
  // Whoever holds a finger gives it to somebody else.
  void PassTouch(const Touchable& from, Touchable& to, engine::Vector2 at);

  engine::Ref<CameraManager> cameraManager;
  engine::Ref<StationManager> stationManager;
  engine::Ref<FoodManager> foodManager;
  engine::Ref<GUIManager> guiManager;
  engine::Ref<ParticleEffectsManager> particleEffectsManager;
  engine::Ref<CharacterManager> characterManager;
  engine::Ref<TrayManager> trayManager;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Press(Toolkit::STTouch& touch);
  void Follow(Toolkit::STTouch& touch);
  void OnBackKey();
  Toolkit::STTouch* FirstFingerOf(const Touchable& one) const;
  engine::Ref<Touchable> FindTaker(engine::Vector2 at) const;
  engine::Ref<Touchable> WhoTurns() const;
  std::vector<engine::Ref<engine::AudioClip>> sounds;
  // The touches of the latest OnTouch, as pointers to objects that this class doesn't own.
  Toolkit::TouchList touches_;
  engine::Vector2 finger_;
};

}  // namespace RollmiraFlat
