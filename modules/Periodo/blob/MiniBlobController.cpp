/*
 * Runs the small blobs into which an element has burst, until they are one again. Press picks one
 * and Move leads it; Run draws near ones to it, merges those that touch and lets the free ones
 * hop. Step advances the bodies separately from Run. When a single blob is left, a short final
 * phase passes before Run reports the element as whole.
 */
#include "modules/Periodo/blob/MiniBlobController.h"

#include <cmath>

#include "engine/core/Random.h"

using namespace engine;

namespace Periodo {

// kNone has to stay above the number of blobs, since Place tells by the size of the list whether
// one is held.
static constexpr size_t kCount = 5, kNone = 99;
static constexpr float kFirstSize = 0.42f, kFinalGrowth = 1.2f, kNear = 5, kBounce = 1.4f;

MiniBlobController::MiniBlobController(Toolkit::WorldHandle world, const BlobDescription& description,
                                       Vector2 at, const Rect& room)
    : world_(world), description_(description), room_(room), held_(kNone) {
  for (size_t i = 0; i < kCount; ++i) {
    const float angle = 2 * kPi * static_cast<float>(i) / kCount;
    const Vector2 out(std::sin(angle), std::cos(angle));
    MiniBlob blob;
    blob.size = kFirstSize;
    blob.jumpTime = Random::Range(1.0f, 3.0f);
    // They start in a ring of radius 1, kept 1 away from the sides of the room, and are pushed
    // outwards.
    MakeBody(blob, {Clamp(at.x + out.x, room.x + 1, room.XMax() - 1),
                    Clamp(at.y + out.y, room.y + 1, room.YMax() - 1)});
    blob.body->AddForce(out * 10);
    blobs_.push_back(std::move(blob));
  }
}

void MiniBlobController::MakeBody(MiniBlob& blob, Vector2 at) {
  // Speed and grip are read from the old body before the new one replaces it, and are handed on
  // below.
  const Vector2 velocity = blob.body ? blob.body->Velocity() : Vector2();
  const bool isHeld = blob.body && blob.body->IsDragged();
  // Scaling starts from the full description again, so repeated merges do not multiply up.
  blob.description = description_;
  blob.description.Width *= blob.size;
  blob.description.Height *= blob.size;
  blob.body = AB2DBlob::Make(world_, blob.description, at, room_);
  blob.body->AddForce(velocity);
  if (isHeld) blob.body->StartDrag(at);
}

// --- The finger

bool MiniBlobController::Press(Vector2 at) {
  // Measured from the edge of a blob, so a finger up to 1.3 beside it still catches it. Inside,
  // the distance is negative, and the smallest wins.
  float nearest = 1.3f;
  held_ = kNone;
  for (size_t i = 0; i < blobs_.size(); ++i) {
    blobs_[i].face.LookAt(at);
    const float distance = Distance(at, blobs_[i].body->Center()) - blobs_[i].description.Width / 2;
    if (distance < nearest) {
      nearest = distance;
      held_ = i;
    }
  }
  if (held_ != kNone) blobs_[held_].body->StartDrag(at);
  return held_ != kNone;
}
void MiniBlobController::Move(Vector2 to) {
  if (held_ != kNone) blobs_[held_].body->SetMouseTarget(to);
}
void MiniBlobController::Release() {
  if (held_ != kNone) blobs_[held_].body->StopDrag();
  held_ = kNone;
}

// --- Together again

void MiniBlobController::Step() {
  for (MiniBlob& blob : blobs_) blob.body->Step();
}

bool MiniBlobController::Attract(MiniBlob& held, MiniBlob& other) {
  const Vector2 way = held.body->Center() - other.body->Center();
  // With two widths of 1 they join when their centres are less than 1.6 apart.
  if (way.Length() < 0.8f * (held.description.Width + other.description.Width)) return true;
  if (way.Length() < kNear) other.body->AddForce(way.Normalized() * 0.5f);
  return false;
}

MiniBlobController::News MiniBlobController::Run(float seconds) {
  News news;
  for (size_t i = 0; held_ != kNone && i < blobs_.size();) {
    if (i == held_ || !Attract(blobs_[held_], blobs_[i])) {
      ++i;
      continue;
    }
    MiniBlob& held = blobs_[held_];
    // Four merges of 0.145 bring 0.42 up to the full size of 1.
    held.size += (1 - kFirstSize) / (kCount - 1);
    held.bounce = kBounce;
    held.face.Popup();
    MakeBody(held, held.body->Center());
    // The next blob moves into this place, so i stays. If the erased one came before the held one,
    // held_ has to move down with it.
    blobs_.erase(blobs_.begin() + static_cast<std::ptrdiff_t>(i));
    if (i < held_) --held_;
    news.merged = true;
  }
  for (MiniBlob& blob : blobs_) {
    blob.face.IsDragged = blob.body->IsDragged();
    blob.face.Tick(seconds, blob.body->Center());
    blob.bounce = std::max(0.0f, blob.bounce - seconds);
    // The time runs on even in the hand, so a blob held past its hop jumps soon after release. The
    // last one no longer hops.
    if ((blob.jumpTime -= seconds) > 0 || blob.body->IsDragged() || blobs_.size() == 1) continue;
    blob.jumpTime = Random::Range(1.0f, 3.0f);
    blob.body->AddForce({Random::Range(-2.0f, 2.0f), Random::Range(3.0f, 8.0f)});
    news.hopped = true;
  }
  if (blobs_.size() == 1) finalTime_ += seconds;
  news.isWhole = finalTime_ > kFinalGrowth;
  return news;
}

void MiniBlobController::Paint(Painter& painter, float floor) const {
  for (const MiniBlob& blob : blobs_) {
    const Vector2 at = blob.body->Center();
    // The shadow shrinks and fades with height: at 4 above the floor it has 0.8 of its size and
    // half its alpha.
    const float high = Clamp01((at.y - floor) / 8);
    painter.Spot({at.x, floor}, Vector2(1.05f, 0.2f) * (1 - 0.4f * high) * blob.description.Width,
                 {0.1f, 0.15f, 0.4f, 0.4f * (1 - high)});
    // A wobble after a merge that dies away as bounce runs down to zero.
    const float swing = 0.2f * std::sin(-30 * (kBounce - blob.bounce)) * blob.bounce / kBounce;
    const float last = blobs_.size() == 1 ? 0.05f * std::sin(finalTime_ * 60) : 0;
    blob.face.Paint(
        painter, {blob.body->Outline(), at, blob.description.BlobColor, 1 + swing + last, blob.body->Angle()},
        blob.description);
  }
}

}  // namespace Periodo
