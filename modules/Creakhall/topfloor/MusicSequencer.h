#pragma once
// The attic's song. Its instruments run together all the time; each puzzle says at which step which of them
// are heard.
#include "engine/animation/Curve.h"
#include "modules/Creakhall/game/LevelManager.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"

namespace Creakhall {

enum class TopFloorInstrumentType { Synth01, Synth02, Arpeggio, PedalSteel, Brolla, Drums, DrumsFiddly };

struct TopFloorPuzzleMusic {
  std::vector<TopFloorInstrumentType> trackType;  // who plays
  void Fields(engine::FieldVisitor& f) { f("trackType", trackType); }
};
using TopFloorPuzzleMusicTrack = std::vector<TopFloorPuzzleMusic>;  // by step

struct TopFloorInstrument {
  TopFloorInstrumentType trackType = TopFloorInstrumentType::Synth01;
  engine::Ref<engine::AudioClip> clip;
  engine::Ref<Toolkit::AudioMarkerData> audioMarkerData;  // may be none
  float targetVolume = 0;
  void Fields(engine::FieldVisitor& f) {
    f("trackType", trackType), f("clip", clip), f("audioMarkerData", audioMarkerData);
  }
};

class TopFloorMusicSequencer : public Toolkit::MasterBehaviour {
 public:
  using Playing = std::vector<TopFloorInstrumentType>;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void Unsetup() override;
  void SetPuzzleTracks(const TopFloorPuzzleMusicTrack& puzzleTrack);
  void NextPuzzleTrackSequence();  // after the last one, that one goes on
  void ResetPuzzleTracks();
  engine::Ref<Toolkit::AudioMarkerData> MarkersOf(TopFloorInstrumentType type) const;
  bool inDebugMode = false;  // puzzles leave the music alone

 private:
  void JoinTheCorridorsTrack(MusicPlayer& music);
  void Leave(MusicPlayer& music, float dark);
  static void HandBack(MusicLoop* loop);
  bool IsCorridors(const TopFloorInstrument& instrument) const {
    return instrument.trackType == corridorInstrument;
  }
  std::vector<TopFloorInstrument> topFloorInstruments;
  TopFloorInstrumentType corridorInstrument =
      TopFloorInstrumentType::Synth01;  // plays already when the child comes in
  Playing initialInstrumentsPlaying, currentInstrumentsPlaying_;
  float maxTrackVolume = 0.4f, fadeInTime = 1, fadeOutTime = 1;
  engine::Curve leavingRoomFadeOut = engine::Curve::Linear(1, 0);
  TopFloorPuzzleMusicTrack currentPuzzleMusicTrack_;
  int currentPuzzleTrackIndex_ = -1;
  bool allTracksLoaded_ = false;
  engine::Ref<LevelData> currentLevelData_;  // the attic's
};

}  // namespace Creakhall
