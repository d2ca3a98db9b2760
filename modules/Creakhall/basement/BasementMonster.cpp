#include "modules/Creakhall/basement/BasementMonster.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "modules/Creakhall/basement/Basement.h"
#include "modules/Creakhall/basement/BasementAudioHub.h"
#include "modules/Creakhall/basement/MonsterPainter.h"
#include "modules/Creakhall/house/LevelManager.h"
#include "toolkit/pictures/PaintedToy.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

void BasementMonster::Fields(FieldVisitor& f) {
  Monster::Fields(f);
  f("canvas", canvas), f("teethPlayer", teethPlayer);
}

void BasementMonster::Setup() {
  const Ref<BasementSongSequencer>& songs = Game::RoomAs<Basement>()->songSequencer;
  teethPlayer.Init(*songs);
  songs->OnBeat.Add(this, &BasementMonster::OnBeat);
  songs->OnStartSwitch.Add(this, &BasementMonster::OnStartSwitch);
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &BasementMonster::OnTouch},
                                                     static_cast<int>(STTouchPriorityEnum::Prio8));
}

void BasementMonster::OnBeat() {
  if (!instrumentsAreActive) return;
  for (InteractionInstrument* part : Instruments()) part->OnBeat();
}

void BasementMonster::OnStartSwitch(const TrackSwitcherBundle&) {
  animation.SpinBrainReaction();
  for (InteractionInstrument* part : Instruments()) part->BrainReset();
}

// --- Fingers

Vector2 BasementMonster::PlaceOf(const STTouch& touch) const {
  return animation.FromWorld(touch.ScreenPositionAtDepthOnPlane(canvas->Owner().Position().z).XY());
}

void BasementMonster::OnTouch(const Toolkit::TouchList& touches) {
  if (LevelManager::Instance()->IsTransitioning()) return;
  for (STTouch* touch : touches) {
    if (touch->State != STTouchState::Press || touch->Used) continue;
    if (!instrumentsAreActive) return TryWakeUpMonster(*touch);
    TakeTouch(*touch);
  }
  FollowInstruments();
  FollowTeeth();
}

void BasementMonster::TryWakeUpMonster(STTouch& touch) {
  const Vector2 way = (PlaceOf(touch) - Vector2(0, -0.8f)) / 3.7f;
  if (way.Length() > 1) return;
  instrumentsAreActive = true;
  animation.WakeUp();
  Game::RoomAs<Basement>()->basementCamera->Wakeup();
  AudioManager::PlayEffect(Sound(&BasementAudioHub::wakeupScream));
  Log::Info("[Basement] The monster is awake");
}

void BasementMonster::TakeTouch(STTouch& touch) {
  const Vector2 finger = PlaceOf(touch);
  if (InteractionInstrument* part = GetInteractionInstrument(finger)) {
    static constexpr int kScale[] = {0, 4, 7, 9, 12, 9, 7, 4};  // up and down
    touch.Used = true;
    part->touch = &touch;
    part->OnTouchStart(finger);
    _activeTouchInstruments.push_back(part);
    AudioManager::PlayEffect(Sound(&BasementAudioHub::bodyPartGeneralGrab), &touch, AudioManager::kOwnVolume,
                             NoteSequence::GetPitchFromNote(kScale[grabbed_++ % 8]));
    ThrowNotes(finger);
  } else if (teethPlayer.IsTouchingTooth(finger)) {
    touch.Used = true;
    _activeTeethTouches.push_back(&touch);
  } else {
    Game::RoomAs<Basement>()->spriteManager->AddActiveTouch(touch);
  }
}

// The one under the finger; else the nearest, when it is nearer than every tooth.
InteractionInstrument* BasementMonster::GetInteractionInstrument(Vector2 finger) {
  static constexpr float kMaxTouchDistance = 0.45f;
  InteractionInstrument* nearest = nullptr;
  float least = std::min(kMaxTouchDistance, teethPlayer.DistanceTo(finger));
  for (InteractionInstrument* part : Instruments()) {
    if (!part->isAvailableForTouches || part->IsHeld()) continue;
    const float distance = part->DistanceTo(finger);
    if (distance < 0) return part;
    if (distance < least) {
      least = distance;
      nearest = part;
    }
  }
  return nearest;
}

void BasementMonster::FollowInstruments() {
  for (size_t i = _activeTouchInstruments.size(); i-- > 0;) {
    InteractionInstrument& part = *_activeTouchInstruments[i];
    if (part.touch && part.touch->Ended()) {
      const bool tickled = part.touch->Tapped();
      if (tickled) animation.Poke();
      AudioManager::PlayEffect(
          Sound(tickled ? &BasementAudioHub::giggle : &BasementAudioHub::bodyPartGeneralRelease),
          &*part.touch);
      part.OnTouchEnd();
    }
    if (part.touch)
      part.OnTouchUpdate(PlaceOf(*part.touch));
    else
      _activeTouchInstruments.erase(_activeTouchInstruments.begin() + static_cast<std::ptrdiff_t>(i));
  }
}

void BasementMonster::FollowTeeth() {
  std::erase_if(_activeTeethTouches, [this](const Ref<STTouch>& touch) {
    if (touch->Ended())
      teethPlayer.TryRemoveTouchFromTeeth(*touch);
    else
      Strike(*touch);
    return touch->Ended();
  });
}

void BasementMonster::Strike(STTouch& touch) {
  const TeethPlayer::PlayableTooth* tooth = teethPlayer.TryPlayNote(PlaceOf(touch), touch);
  if (!tooth) return;
  ThrowNotes(tooth->at);
  animation.PlayTeethReaction();
}

// --- What is heard

void BasementMonster::PlayTracks() {
  BasementSongSequencer& songs = *Game::RoomAs<Basement>()->songSequencer;
  using Track = BasementTrack;
  for (auto [track, part] : {std::pair<Track, const InteractionInstrumentDrag*>(Track::LeftEar, &leftEar),
                             {Track::RightEar, &rightEar},
                             {Track::LeftEye, &leftEye},
                             {Track::RightEye, &rightEye}})
    songs.SetAudioVolume(track, Clamp01(2 * part->Value() - 0.15f));
  songs.SetMasterPitch(brain.MasterPitch());
  songs.SetFlangeDepth(nose.Flange());
  songs.SetMuffle(std::max(leftMouthSide.Value(), rightMouthSide.Value()));
}

// Rubber squeaks as long as it is moved.
void BasementMonster::PlayMouth(float seconds) {
  const InteractionInstrument& side = leftMouthSide.IsHeld() ? leftMouthSide : rightMouthSide;
  if (!side.touch) return;
  const bool moves = Distance(side.touch->Position, side.touch->PrevPosition) > 1;
  stretch_ = Clamp01(stretch_ + (moves ? 4 : -4) * seconds);
  stretching_ = AudioManager::PlayLoop(Sound(&BasementAudioHub::mouthDraggingLoop), stretching_, &*side.touch,
                                       stretch_, stretch_ + 0.2f);
}

// --- What is seen

void BasementMonster::ThrowNotes(Vector2 from) {
  static constexpr Color kColors[] = {{1, 0.78f, 0.27f, 1}, {0.36f, 0.81f, 0.75f, 1}, {1, 0.62f, 0.82f, 1}};
  for (const Color& color : kColors)
    notes_.push_back({animation.ToWorld(from), Random::InsideCircle() * 1.6f + Vector2(0, 3), color});
}

void BasementMonster::LateTick() {
  const float seconds = Time::DeltaTime();
  const BasementSongSequencer& songs = *Game::RoomAs<Basement>()->songSequencer;
  if (leftMouthSide.IsHeld()) rightMouthSide.Mirror(leftMouthSide);
  if (rightMouthSide.IsHeld() && !leftMouthSide.IsHeld()) leftMouthSide.Mirror(rightMouthSide);
  for (InteractionInstrument* part : Instruments()) part->FrameLateUpdate(seconds);
  teethPlayer.LateTick(seconds);
  if (instrumentsAreActive) {
    PlayTracks();
    PlayMouth(seconds);
  } else
    snoring_ = AudioManager::PlayLoop(Sound(&BasementAudioHub::snoring), snoring_);
  animation.Tick(*this, songs.GetBeat(), songs.GetCurrentTrack(), seconds);
  for (FlyingNote& note : notes_) {
    note.age += seconds;
    note.speed.y -= 2.5f * seconds;
    note.at += note.speed * seconds;
  }
  std::erase_if(notes_, [](const FlyingNote& note) { return note.age > 1.1f; });
  Paint();
}

void BasementMonster::Paint() {
  Mesh& mesh = Pictures::PaintedToy::EmptyMesh(*canvas);
  Pictures::FlatPainter painter(mesh);
  MonsterPainter(painter, *this).Paint();
  painter.SetPlace({});
  for (const FlyingNote& note : notes_)
    Shapes::Note(painter, note.at, 0.9f * std::min(1.0f, 4.4f - 4 * note.age), note.color);
  Pictures::PaintedToy::Show(mesh);
}

}  // namespace Creakhall
