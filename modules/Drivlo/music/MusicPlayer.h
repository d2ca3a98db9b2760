#pragma once
// The toy's music: loops of eight bars that follow each other without a gap. In the menu it is the intro; in
// a world the theme, then four others that don't repeat soon, then the theme again. Another layer joins in
// while the car flies or is boosted, and in the editor everything sounds as from next door. It stays from
// scene to scene.
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"

namespace Drivlo {

// Some loops are always followed by one that goes on where they were.
struct Continuation {
  engine::Ref<engine::AudioClip> after, next;
  void Fields(engine::FieldVisitor& f) { f("after", after), f("next", next); }
};

class MusicPlayer8bars final : public engine::Component {
 public:
  using Clip = engine::Ref<engine::AudioClip>;
  static inline engine::Ref<MusicPlayer8bars> Instance;
  static void CleanStaticObjects();

  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;
  void OnPause(bool paused) override;  // the family may have switched the music on or off meanwhile

  void startFlightMode() { StartLayer(flightMusic); }
  void startLayerBoost() { StartLayer(boostMusic); }
  void stopExtraMusicLayer() { layerIsOn_ = false; }
  Clip getAvailableLoop();
  bool introModeIsActive = true;
  Clip mainTheme, introLoop;
  std::vector<Clip> randomLoops;
  std::vector<Continuation> continuations;

 private:
  void MusicSettingCheck();
  void PlayNext();
  void Muffle();
  void StartLayer(const Clip& clip);
  void FadeLayer();

  Clip NextInWorld();
  Clip flightMusic, boostMusic, lastSelectedLoop, playing_;
  std::vector<Clip> availableLoops;
  engine::Ref<engine::AudioSource> asExtra;
  std::vector<engine::Ref<engine::AudioSource>> sources_;  // take turns
  float musicVolume = 0.2f, extraLayerVolume = 0.2f, muffled_ = 0;
  int mainThemeInterval = 5, mainThemeCounter = 10, introInterval = 4, introCounter = 0;
  double nextEventTime = 0, loopStart_ = 0;
  bool musicIsActive = false, layerIsOn_ = false;
};

}  // namespace Drivlo
