#pragma once
// The monster's teeth are a keyboard. A finger may slide over them; a note fades when it leaves its tooth.
#include "modules/Creakhall/basement/BasementSongSequencer.h"
#include "toolkit/touch/STTouch.h"

namespace Creakhall {

class TeethPlayer {
 public:
  using Vector2 = engine::Vector2;
  using Touch = Toolkit::STTouch;
  struct PlayableTooth {
    Vector2 at, half;  // its middle; half its size
    bool upper = true;
    float pressed = 0;  // 0..1, as it is seen
    engine::Ref<engine::AudioSource> source;
    engine::Ref<Touch> touch;
    bool hasTouchOnNote = false;
    float velocity = 0;
  };
  struct Row {
    BasementSongSequencer::Clip note;  // of its first tooth
    std::vector<int> semitones;        // above it, a tooth each
    void Fields(engine::FieldVisitor& f) { f("note", note), f("semitones", semitones); }
  };
  void Fields(engine::FieldVisitor& f) { f("upper", upper), f("lower", lower); }

  static float Smile(float x) { return 0.06f * x * x - 0.08f; }  // how much higher the mouth is there

  void Init(BasementSongSequencer& sequencer);
  void LateTick(float seconds);
  const PlayableTooth* TryPlayNote(Vector2 finger, Touch& touch);  // the one that was struck anew, if any
  void TryRemoveTouchFromTeeth(const Touch& touch);
  bool IsTouchingTooth(Vector2 finger) const;
  float DistanceTo(Vector2 finger) const;
  const std::vector<PlayableTooth>& Teeth() const { return playableTeeth_; }

 private:
  void AddRow(BasementSongSequencer& sequencer, const Row& row, bool isUpper);
  Row upper, lower;
  std::vector<PlayableTooth> playableTeeth_;
};

}  // namespace Creakhall
