#include "modules/Creakhall/basement/TeethPlayer.h"

#include "modules/Creakhall/sounds/AudioHub.h"

using namespace engine;

namespace Creakhall {

static bool Contains(const TeethPlayer::PlayableTooth& tooth, Vector2 finger) {
  const Vector2 way = finger - tooth.at;
  return std::abs(way.x) < tooth.half.x && std::abs(way.y) < tooth.half.y + 0.1f;
}

void TeethPlayer::Init(BasementSongSequencer& sequencer) {
  AddRow(sequencer, upper, true);
  AddRow(sequencer, lower, false);
}

void TeethPlayer::AddRow(BasementSongSequencer& sequencer, const Row& row, bool isUpper) {
  static constexpr float kWidth = 4.7f, kUpperRow = -1.98f, kLowerRow = -3.2f;
  const auto count = static_cast<float>(row.semitones.size());
  for (size_t i = 0; i < row.semitones.size(); ++i) {
    const float place = (static_cast<float>(i) + 0.5f) / count - 0.5f;  // from the middle
    PlayableTooth& tooth = playableTeeth_.emplace_back();
    tooth.at = {kWidth * place, isUpper ? kUpperRow : kLowerRow};
    tooth.at.y += Smile(tooth.at.x);
    tooth.half = {kWidth / count / 2, 0.42f};
    tooth.upper = isUpper;
    tooth.source = sequencer.AddSource(row.note, false);
    tooth.source->SetPitch(NoteSequence::GetPitchFromNote(row.semitones[i]));
    tooth.source->SetPan(0.7f * place);
  }
}

// Coming back to a tooth whose note still fades makes it loud again, but strikes no new one.
const TeethPlayer::PlayableTooth* TeethPlayer::TryPlayNote(Vector2 finger, Touch& touch) {
  const PlayableTooth* struck = nullptr;
  for (PlayableTooth& tooth : playableTeeth_) {
    if (!Contains(tooth, finger)) {
      if (tooth.touch == &touch) tooth.hasTouchOnNote = false;
      continue;
    }
    tooth.velocity = 1;
    if (tooth.touch && tooth.hasTouchOnNote) continue;
    const bool wasPlaying = tooth.source->IsPlaying();
    if (!wasPlaying) tooth.source->Play();
    if (!tooth.touch) tooth.source->SetTime(0);
    if (!tooth.touch || !wasPlaying) struck = &tooth;
    tooth.touch = &touch;
    tooth.hasTouchOnNote = true;
  }
  return struck;
}

void TeethPlayer::TryRemoveTouchFromTeeth(const Touch& touch) {
  for (PlayableTooth& tooth : playableTeeth_)
    if (tooth.touch == &touch) {
      tooth.touch = nullptr;
      tooth.hasTouchOnNote = false;
    }
}

bool TeethPlayer::IsTouchingTooth(Vector2 finger) const {
  return std::ranges::any_of(playableTeeth_,
                             [&](const PlayableTooth& tooth) { return Contains(tooth, finger); });
}

float TeethPlayer::DistanceTo(Vector2 finger) const {
  float nearest = 1000;
  for (const PlayableTooth& tooth : playableTeeth_)
    nearest = std::min(nearest, Distance(tooth.at, finger) - tooth.half.y);
  return nearest;
}

void TeethPlayer::LateTick(float seconds) {
  for (PlayableTooth& tooth : playableTeeth_) {
    const bool held = tooth.touch && tooth.hasTouchOnNote;
    if (!held && tooth.velocity > 0 && (tooth.velocity -= 4 * seconds) <= 0) {
      tooth.velocity = 0;
      tooth.source->Stop();
    }
    tooth.source->SetVolume(0.75f * tooth.velocity);
    tooth.pressed = Clamp01(tooth.pressed + (held ? seconds / 0.08f : -seconds / 0.2f));
  }
}

}  // namespace Creakhall
