#pragma once
// The cave around the monster. Its light swells with every second beat and follows the pitch, its stars pulse
// in the song's colours, and its rocks jump when the monster's ears are pulled.
#include "engine/animation/Animation.h"
#include "engine/render/Material.h"
#include "modules/Creakhall/basement/BasementSongSequencer.h"
#include "modules/Creakhall/basement/Instruments.h"
#include "toolkit/rooms/RoomView.h"

namespace Creakhall {

class BasementBackground : public Toolkit::MasterBehaviour {
 public:
  using Color = engine::Color;
  using Vector2 = engine::Vector2;
  using Object = engine::Ref<engine::SceneObject>;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void Tick() override;
  void LateTick() override;

 private:
  using Song = engine::Ref<SongProgressionEffectObject>;
  // A piece of the scenery that jumps; what sits in it goes along.
  struct BeatAnimationTransform {
    void Fields(engine::FieldVisitor& f) { f("transform", transform), f("caveHoleSprites", caveHoleSprites); }
    Object transform;
    std::vector<Object> caveHoleSprites;
    engine::Vector3 initLocalPosition;
  };
  const BeatProgressionEffect& Pattern() const { return song_->progressionEffectPatterns[pattern_]; }
  float Phase() const { return std::fmod(beatProgression_ * Pattern().effectSpeed, 1.0f); }
  void OnBeat();
  void NextBar();
  void StartSwitchTrack(const TrackSwitcherBundle& next);
  void EndSwitchTrack();
  void FollowStars(float pitch, float spin, float seconds);
  void FollowLight(float pitch, float spin, float seconds);
  void ShowLight() const;

  engine::Ref<InteractionInstrumentDrag> leftEarInstrument, rightEarInstrument;
  engine::Ref<InteractionInstrumentSpin> spinSwitch;
  engine::Ref<engine::Animation> beatAnimation, trackSwitchAnimation;
  std::string shakeClip, switchTrackClip;
  std::vector<BeatAnimationTransform> beatTransforms;
  engine::Ref<engine::Material> basementBackground, effectMaterial, effectMaterial02;
  engine::Ref<Toolkit::RoomView> view;  // its lamps shine in the song's colour
  float ambienceLightReturnSpeed = 0.5f;
  bool ambienceAlternateBeatScale = true;
  Vector2 ambienceAlternatingBeatScale{0.7f, 0.8f};
  engine::Curve starSizeCurve{"0:0.1 0.5:0.6 1:0.1"};  // over a spin of the brain

  Song song_, nextLightEffects_;
  size_t pattern_ = 0;
  int currentCycle_ = 0, currentBeat_ = 0;
  float beatProgression_ = 0, colorLerpT_ = 1, smoothBeatShakeWeight_ = 0;
  Color starColor_, previousColor_, colorOnSwitch_;
  float ambienceLightValue_ = 0, ambienceLightValueTarget_ = 0, extraAmbienceOnBeatValue_ = 0,
        extraAmbienceOnBeatTarget_ = 0, ambienceHueOffset_ = 0, ambienceHueOffsetOnSwitch_ = 0,
        targetAmbienceHueOffset_ = 0;
  bool firstBeatHasHappened_ = false, largeAmbienceBeat_ = true, isSwitchingSong_ = false,
       instrumentsAreActive_ = false;
};

// Comes nearer when the monster wakes.
class BasementCamera : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override { Place(); }
  void Tick() override;
  void Wakeup() { wakes_ = true; }

 private:
  void Place() const;
  engine::Vector3 startingPosition, endingPosition;
  float cameraWakeupTime = 1;
  engine::Curve cameraWakeupCurve = engine::Curve::Ease(0, 1);
  float cameraT_ = 0;
  bool wakes_ = false;
};

}  // namespace Creakhall
