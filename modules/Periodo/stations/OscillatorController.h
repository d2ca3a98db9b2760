#pragma once
// The oscillator: a slider gives voltage, waves run over a screen, and the blob is charged.
#include "engine/render/LineRenderer.h"
#include "modules/Periodo/stations/Station.h"
#include "toolkit/registry/MultiBehaviour.h"
#include "toolkit/touch/STColliderButton.h"

namespace Periodo {

class OscillatorSlider : public StationSlider {
 public:
  engine::Event<> OnOscillatorSlider;  // a finger took it

 private:
  void OnTaken() override { OnOscillatorSlider(); }
  const char* Click() const override { return "pullOscillatorSlider"; }
};

class OscillatorController
    : public Toolkit::SingleBehaviour<OscillatorController, Toolkit::SinglePolicy::kAnyClears, Station> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnOscillatorMic();  // the voltage falls by itself until the slider is taken
  void OnOscillatorSlider() { SliderActive = true; }
  float Voltage = 0;
  bool SliderActive = true;
  float Strength() const { return engine::Clamp01((Voltage - 0.2f) / 0.8f); }  // as its parts show it

 private:
  void ShowEffect();
  void Sound();
  Ref<OscillatorSlider> slider;
  Ref<Toolkit::STColliderButton> mic;
  Ref<engine::SceneObject> electricity, lightning;
  Ref<engine::AudioSource> waveSound, electricLoopSound;
  float sparkSoundTimer_ = 0;
};

// Shown while the microphone is on, or while it isn't.
class OscillatorMicLid : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("Invert", Invert); }
  void OnFrame() override;

 private:
  bool Invert = false;
};

class OscillatorAntenna : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("Invert", Invert); }
  void OnStart() override;
  void OnLateFrame() override;

 private:
  bool Invert = false;
  Vector3 orgPos_, orgRot_;
};

class OscillatorBall : public engine::Component {
 public:
  void OnStart() override { orgScale_ = Owner().LocalScale().x; }
  void OnFrame() override;

 private:
  float orgScale_ = 1, time_ = 0;
};

// A wave on the screen.
class OscillatorBlot : public Toolkit::MultiBehaviour<OscillatorBlot> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  float Percent = 0;

 private:
  float Offset = 1, Height = 1;
  Color StartColor{1, 1, 1}, EndColor{1, 1, 1};
  Ref<engine::SceneObject> Target;  // where it ends
  float time_ = 0, amp_ = 0;
};

// Between the magnet's place and the blob, while there is voltage.
class BlobMagnet : public engine::Component {
 public:
  void OnStart() override { orgPos_ = Owner().Position(); }
  void OnFrame() override;

 private:
  Vector3 orgPos_;
};

}  // namespace Periodo
