#pragma once
// Things in the room that live by themselves.
#include "engine/audio/AudioSource.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/tools/ToolGUI.h"
#include "toolkit/motion/Spring.h"
#include "toolkit/sound/SASource.h"

namespace Rollmira {

// Customers come through it; a bell tells.
class BackgroundDoor final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void OpenCloseDoor(bool open, bool animate);

 private:
  engine::Ref<engine::SceneObject> door, bell;
  float openAngle = 100, amount_ = 0;
  Toolkit::Spring ring_;
  bool doorOpen_ = false;
};

// Two screens that slide apart where the child cooks.
class MagicBackgroundWall final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void ExtendWall(bool extend, bool animate);

 private:
  engine::Ref<engine::SceneObject> leftJoint, rightJoint;
  float extendAmount = 1.2f, extended_ = 0, target_ = 0;
  engine::Vector3 leftStart_, rightStart_;
};

// Sways like something that hangs; faster while the view slides past.
class SinRotateObject final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override { home_ = Owner().LocalRotation(); }
  void Tick() override;

 private:
  float moveSpeed = 1, rotationMagnitude = 3, sinTime = 0, push_ = 0;
  engine::Quaternion home_;
};

// Shows the real time.
class Clock final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;

 private:
  engine::Ref<engine::SceneObject> hoursTrans, minutesTrans, secondsTrans;
};

struct MusicItem {
  engine::Ref<engine::AudioClip> clip;  // none: silence
  float tempo = 100;                    // beats a minute
  void Fields(engine::FieldVisitor& f) { f("clip", clip), f("tempo", tempo); }
};

// A tap tunes to the next station; one of them is silent.
class RadioGUI final : public ToolGUI {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void PressOnToolGUI(STTouch* touch) override;
  void ReleaseOnToolGUI(STTouch* touch) override;

 private:
  void PlayNextRadioStation();
  engine::Ref<engine::AudioSource> music;
  engine::Ref<engine::SceneObject> speakerTransform, channelTransform, wheelFrontTransform;
  std::vector<MusicItem> musicList;
  engine::Vector2 stationMinMax{-0.2f, 0.2f};  // of the needle, from its home
  Toolkit::Spring press_, beat_;
  engine::Vector3 channelHome_;
  size_t currentStation_ = 0;
  float untilBeat_ = 0, volume_ = 0;
};

// The bell of the door, the street and the room.
class RestaurantAudioController final : public Toolkit::MasterBehaviour {
 public:
  void Tick() override;
  void OpenDoor(const engine::Vector3& place);
  void CloseDoor(const engine::Vector3& place);

 private:
  engine::Ref<Toolkit::SASource> indoor_, outdoor_;
  float street_ = 0;
  bool isDoorOpen_ = false;
};

}  // namespace Rollmira
