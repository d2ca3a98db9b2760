#pragma once
// The toy's music: loops of eight bars that follow each other without a gap. In the menu it is the intro; in
// a world the theme, then four others that don't repeat soon, then the theme again. Another layer joins in
// while the car flies or is boosted, and in the editor everything sounds as from next door. It stays from
// scene to scene.
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "toolkit/visit/Visit.h"

namespace Drivlo {

// Some loops are always followed by one that goes on where they were.
struct Continuation {
  engine::Ref<engine::AudioClip> after, next;
  void Fields(engine::FieldVisitor& f) { f("after", after), f("next", next); }
};

class MusicPlayer8bars final : public engine::Component {
 public:
  using Clip = engine::Ref<engine::AudioClip>;
  static inline Toolkit::PerVisit<bool> musicIsActive;
  static engine::Ref<MusicPlayer8bars> Make();  // from its template

  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;
  void MusicSettingCheck();  // the family may have switched the music on or off while the app was away

  // Another layer over the loops, in step with them.
  void startFlightMode() { StartLayer(flightMusic); }
  void stopFlightMode() { stopExtraMusicLayer(); }
  void startLayerBoost() { StartLayer(boostMusic); }
  void stopLayerBoost() { stopExtraMusicLayer(); }
  void startLayerRepair() { StartLayer(repairMusic); }
  void stopLayerRepair() { stopExtraMusicLayer(); }
  void stopExtraMusicLayer();
  // As from next door, and clear again.
  void initEditMode();
  void ExitEditMode();
  void setIntroMode(bool value) { introModeIsActive = value; }
  Clip getAvailableLoop();
  bool introModeIsActive = true;
  Clip mainTheme, introLoop;
  std::vector<Clip> randomLoops;
  std::vector<Continuation> continuations;

 private:
  void PlayNext();
  void StartLayer(const Clip& clip);
  engine::Routine FadeLayerIn();
  engine::Routine FadeLayerOut();
  engine::Routine Sweep(bool down);

  Clip NextInWorld();
  engine::Listening heard_;
  Clip flightMusic, boostMusic, repairMusic, lastSelectedLoop_, playing_;
  std::vector<Clip> availableLoops_;
  engine::Ref<engine::AudioSource> asExtra;
  std::vector<engine::Ref<engine::AudioSource>> sources_;  // take turns
  float musicVolume = 0.2f, extraLayerVolume = 0.2f;
  float lowPassStartFrequency_ = 22000, cutOffFrequency_ = 1000, editorFilterFadeTime_ = 0.5f,
        filterAmount_ = 0;  // how far a sweep is, either way
  int mainThemeInterval_ = 5, mainThemeCounter_ = 10, introInterval_ = 4, introCounter_ = 0;
  double nextEventTime_ = 0, loopStart_ = 0;
  bool extraLayerIsUsed_ = false, fadingIn_ = false, fadingOut_ = false;
};

}  // namespace Drivlo
