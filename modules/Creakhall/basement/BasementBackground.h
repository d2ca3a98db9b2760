#pragma once
// The cave around the monster. Its light swells with every second beat and follows the pitch, its crystals
// pulse in the song's colours, and its rocks jump when the monster's ears are pulled.
#include "engine/render/Renderer.h"
#include "modules/Creakhall/basement/BasementSongSequencer.h"
#include "toolkit/pictures/FlatPainter.h"

namespace Creakhall {

class BasementBackground : public Toolkit::MasterBehaviour {
 public:
  using Color = engine::Color;
  using Vector2 = engine::Vector2;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;

 private:
  using Song = engine::Ref<SongProgressionEffectObject>;
  const BeatProgressionEffect& Pattern() const { return song_->progressionEffectPatterns[pattern_]; }
  void OnBeat();
  void NextBar();
  void StartSwitchTrack(const TrackSwitcherBundle& next);
  void EndSwitchTrack();
  void FollowStars(float pitch, float spin, float seconds);
  void FollowLight(float pitch, float spin, float seconds);
  void Paint();
  void PaintWall(Pictures::FlatPainter& painter) const;
  void PaintCrystals(Pictures::FlatPainter& painter) const;
  void PaintRocks(Pictures::FlatPainter& painter) const;
  Color Wall(float value) const;

  engine::Ref<engine::MeshRenderer> canvas;
  float ambienceLightReturnSpeed = 0.5f;
  Vector2 ambienceAlternatingBeatScale{0.7f, 0.8f};

  Song song_, _nextLightEffects;
  size_t pattern_ = 0;
  int currentCycle_ = 0, _currentBeat = 0;
  float _beatProgression = 0, stars_ = 0, colorLerpT_ = 1, shake_ = 0, jump_ = 0;
  Color starColor_, previousColor_, _colorOnSwitch;
  float _ambienceLightValue = 0, _ambienceLightValueTarget = 0, _extraAmbienceOnBeatValue = 0,
        _extraAmbienceOnBeatTarget = 0, _ambienceHueOffset = 0, _ambienceHueOffsetOnSwitch = 0,
        _targetAmbienceHueOffset = 0;
  bool _firstBeatHasHappened = false, _largeAmbienceBeat = true, _isSwitchingSong = false;
};

// Steps back when the monster wakes.
class BasementCamera : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override { Place(); }
  void Tick() override;
  void Wakeup() { wakes_ = true; }

 private:
  void Place();
  float startingSize = 4, endingSize = 5, cameraWakeupTime = 1;
  engine::Curve cameraWakeupCurve = engine::Curve::Ease(0, 1);
  float _cameraT = 0;
  bool wakes_ = false;
};

}  // namespace Creakhall
