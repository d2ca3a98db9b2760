#pragma once
// Music of the ride and of the stations, each fading out before the other begins; and short announcements.
#include <string>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "modules/Tracklet/train/TrackEvents.h"

namespace Tracklet {

class MusicController final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_MusicVolume", musicVolume), f("m_TrainTransform", m_TrainTransform);
  }
  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;  // what sounds in the ride sounds where the train is
  void OnPause(bool paused) override {
    if (!paused) MusicChange();
  }
  void MusicChange();  // the family may have switched it on or off
  void PlayOneShot(const std::string& name);
  void trainLeaves();

 private:
  void trainWillStop(double seconds);
  void trainArriving(float time, TrackEventType type) { stationType_ = type; }
  void startStationMusicSoon();
  void startStationMusic();
  void startTrainMusicSoon();
  void startTrainMusic();
  void Start(const std::string& clip, const char* tween, float from = 0);
  void FadeOut(const char* tween, float seconds, engine::Action completed = nullptr);
  void After(const char* tween, engine::Action call);

  engine::Ref<engine::SceneObject> m_TrainTransform;
  engine::Listening heard_;
  TrackEventType stationType_ = TrackEventType::Undefined;
  float musicVolume = 0.17f, rideHeard_ = 0;
  bool shouldPlayMusic_ = true;
};

}  // namespace Tracklet
