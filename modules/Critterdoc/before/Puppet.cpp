/*
 * Draws the animal's mood and motion with named children. Play picks the eyes and mouth for a mood
 * from kMoods, while OnFrame works out breathing, hop and turn anew from home_ and size_, which
 * OnStart must have taken first. Whatever else sets the owner's local place, turn or size is
 * overwritten in the next frame.
 */
#include "modules/Critterdoc/before/Puppet.h"

#include <cmath>

#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"

using namespace engine;

namespace Before {

struct Mood {
  const char *name, *eyes, *mouth;
};
static constexpr Mood kMoods[] = {{"Sick", "Tired", "Sad"},   {"Idle", "Open", "Smile"},
                                  {"Happy", "Glad", "Laugh"}, {"Offer", "Open", "Wide"},
                                  {"Eat", "Glad", "Chew"},    {"Sleepy", "Shut", "Smile"},
                                  {"Grin", "Open", "Grin"}};

void Puppet::Fields(FieldVisitor& f) { f("mood", mood), f("sickLook", sickLook), f("sickTurn", sickTurn); }

void Puppet::OnStart() {
  home_ = Owner().LocalPosition();
  size_ = Owner().LocalScale();
  head_ = Owner().FindBelow("Head");
  pupils_ = Owner().FindBelow("Pupils");
  mouths_ = Owner().FindBelow("Mouths");
  phase_ = Random::Range(0.f, 6.f);
  turned_ = mood == "Sick" ? sickTurn : 0;
  Play(mood);
}

// A name that no child has hides the whole group; a missing group is passed over.
void Puppet::Show(const char* group, const std::string& name) {
  Ref<SceneObject> all = Owner().FindBelow(group);
  for (int i = 0; all && i < all->ChildCount(); ++i) all->Child(i).SetActive(all->Child(i).Name() == name);
}

void Puppet::Play(const std::string& next) {
  // Drops the change that an earlier PlayFor has waiting, or it would end the new mood too soon.
  CancelCalls("Mood");
  mood = next;
  const std::string& look = mood == "Sick" ? sickLook : mood;
  for (const Mood& one : kMoods)
    if (look == one.name) {
      Show("Eyes", one.eyes);
      Show("Mouths", one.mouth);
    }
}
void Puppet::PlayFor(const std::string& first, float seconds, const std::string& next) {
  Play(first);
  CallAfter(
      seconds, [this, next] { Play(next); }, "Mood");
}

void Puppet::Tickle() {
  // The copy matters: PlayFor takes references, and its Play sets mood to "Happy" before next is
  // stored.
  if (mood == "Sick" || mood == "Idle") PlayFor("Happy", 0.9f, std::string(mood));
  Hop();
}

void Puppet::ShowAilment(bool show) {
  if (Ref<SceneObject> ailment = Owner().FindBelow("Ailment")) ailment->SetActive(show);
  turned_ = show ? sickTurn : 0;
}
Vector2 Puppet::Mouth() const { return mouths_ ? mouths_->Position().XY() : Owner().Position().XY(); }

Vector3 Puppet::LookAt() const {
  Ref<Camera> camera = Camera::Main();
  if (!camera || Input::TouchCount() == 0)
    return Vector3(std::sin(static_cast<float>(Time::Now()) * 0.7f + phase_) * 0.05f, 0, 0);
  Vector2 finger = Input::Touches()[0].position;
  // Measured from the parent, since the pupils themselves move with the result.
  Vector2 way = camera->ScreenToWorld({finger.x, finger.y, 0}).XY() - pupils_->Parent()->Position().XY();
  return way.Normalized() * 0.1f;
}

void Puppet::OnFrame() {
  float t = static_cast<float>(Time::Now()) + phase_, squash = 0.015f * std::sin(t * 2.6f), up = 0;
  if (hop_ >= 0) {
    hop_ += Time::DeltaTime() / 0.6f;
    // hop_ runs from 0 to 1 in 0.6 seconds and is -1 at rest. At 0.325 the animal is highest and
    // stretched by 0.1; from 0.65 on it is down and squashed, most at 0.825.
    up = hop_ < 0.65f ? std::sin(hop_ / 0.65f * kPi) : 0;
    squash += hop_ < 0.65f ? 0.1f * up : -0.15f * std::sin((hop_ - 0.65f) / 0.35f * kPi);
    if (hop_ >= 1) {
      hop_ = -1;
      up = 0;
    }
  }
  Vector3 middle(0, 2.3f * size_.y, 0);
  Quaternion turn = Quaternion::Euler(0, 0, turned_);
  Owner().SetLocalRotation(turn);
  // Keeps the middle in place while turning: with size 1 and 180 degrees it would land at -2.3, so
  // the owner moves up by 4.6.
  Owner().SetLocalPosition(home_ + Vector3(0, up * 0.7f * size_.y, 0) + middle - turn * middle);
  Owner().SetLocalScale({size_.x * (1 - squash), size_.y * (1 + squash), 1});
  bool sick = mood == "Sick";
  if (head_)
    head_->SetLocalEulerAngles({0, 0, sick ? -5 + 3 * std::sin(t * 1.1f) : 2.5f * std::sin(t * 1.7f)});
  if (pupils_) pupils_->SetLocalPosition(LookAt() + Vector3(0, 0, -0.01f));
  if (mouths_) mouths_->SetLocalScale({1, mood == "Eat" ? 0.8f + 0.3f * std::sin(t * 22) : 1, 1});
  blink_ -= Time::DeltaTime();
  // Must come before the new countdown, as the frame that reaches 0 opens the eyes again.
  if (mood == "Idle" && blink_ < 0.13f) Show("Eyes", blink_ > 0 ? "Shut" : "Open");
  if (blink_ <= 0) blink_ = Random::Range(1.5f, 4.f);
}

}  // namespace Before
