#pragma once
// Music of the ride and of the stations, each fading out before the other begins; and short announcements.
#include <string>

#include "engine/scene/Component.h"
#include "modules/Tracklet/train/TrackEvents.h"

namespace Tracklet {

class MusicController final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_MusicVolume", musicVolume); }
  void OnCreate() override;
  void OnStart() override;
  void OnPause(bool paused) override;  // the family may have switched the music on or off meanwhile
  void PlayOneShot(const std::string& name);
  void trainLeaves();

 private:
  void trainWillStop(double seconds);
  void trainArriving(float time, TrackEventType type) { stationType = type; }
  void startStationMusicSoon();
  void startStationMusic();
  void startTrainMusicSoon();
  void startTrainMusic();
  void Start(const std::string& clip, const char* tween);
  void FadeOut(const char* tween, float seconds, engine::Action completed = nullptr);
  void After(const char* tween, engine::Action call);

  TrackEventType stationType = TrackEventType::Undefined;
  float musicVolume = 0.17f;
  bool shouldPlayMusic = true;
};

}  // namespace Tracklet
