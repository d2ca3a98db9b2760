#pragma once
// The kitchen radio. A tap tunes to the next station; one of them is silent.
#include "engine/audio/AudioSource.h"
#include "modules/RollmiraFlat/game/Jelly.h"
#include "modules/RollmiraFlat/game/Touchable.h"

namespace RollmiraFlat {

struct MusicItem {
  engine::Ref<engine::AudioClip> clip;  // none: silence
  float tempo = 100;                    // beats a minute
  void Fields(engine::FieldVisitor& f) { f("clip", clip), f("tempo", tempo); }
};

class RadioGUI : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void EndTouch(engine::Vector2 at) override;

 private:
  void PlayNextRadioStation();
  void OnBeat();
  bool IsAt(engine::Vector2 at) const;
  engine::Ref<engine::AudioSource> music;
  engine::Ref<engine::SceneObject> speaker, channel, wheelFront;
  std::vector<MusicItem> musicList;
  engine::Vector2 stationMinMax{-0.45f, 0.45f};  // of the needle
  Jelly jelly_, beat_;
  size_t currentStation_ = 0;
  float untilBeat_ = 0, volume_ = 0;
};

}  // namespace RollmiraFlat
