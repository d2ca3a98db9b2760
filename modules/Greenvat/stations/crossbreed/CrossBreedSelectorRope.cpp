/*
 * Hangs the bags on a chain of points and moves the whole row as the finger or its own momentum
 * wants. Init takes the boxes and measures the chain, LateSetup bunches them for the entrance, and
 * LateTick then steps the chain and shifts the owner object. A touch first holds the nearest bag;
 * from there it either frees a seed or turns into a drag of the row. The first and last points are
 * the ends, so points_[i] belongs to boxes_[i - 1], and both lists have to be turned together.
 */
#include "modules/Greenvat/stations/crossbreed/CrossBreedSelectorRope.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Greenvat/game/SceneController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kIntroWay = 30, kAside = 0.7f, kFullPull = 0.75f, kHardPull = 25, kStill = 0.01f;

void CrossBreedSelectorRope::Fields(FieldVisitor& f) {
  f("onTouchCurve", onTouchCurve), f("horizontalDragMoveDampenCurve", horizontalDragMoveDampenCurve),
      f("verticalDragMoveDampenCurve", verticalDragMoveDampenCurve),
      f("introductionCurve", introductionCurve);
  f("introDelay", introDelay), f("releaseToTarget", releaseToTarget), f("releaseDamp", releaseDamp),
      f("dragRopeSpeed", dragRopeSpeed), f("releaseRopDeceleration", releaseRopDeceleration);
  f("stiffness", edge.stiffness), f("friction", edge.friction), f("elasticity", edge.elasticity);
}

void CrossBreedSelectorRope::Init(const std::vector<Ref<CrossBreedSelectorBox>>& bags, const Vector3& leftEnd,
                                  const Vector3& rightEnd) {
  boxes_ = bags;
  auto end = [&](const char* name, const Vector3& at) {
    Ref<SceneObject> object = SceneObject::Create(name, &Owner());
    object->SetLocalPosition(at);
    points_.emplace_back(object, true);
  };
  end("LeftEnd", leftEnd);
  for (const auto& bag : bags) points_.emplace_back(&bag->Owner());
  end("RightEnd", rightEnd);
  // These become the rest lengths of the chain: five bags make seven points and six distances. The
  // row is moved aside only afterwards.
  for (size_t i = 0; i + 1 < points_.size(); ++i)
    distances_.push_back(Distance(points_[i].pos, points_[i + 1].pos));
  dragRopeTarget_ = Owner().Position();
  introX_ = dragRopeTarget_.x;
  dragRopeIntroPos_ = dragRopeTarget_ + Vector3(kIntroWay, 0, 0);
  Owner().SetPosition(dragRopeIntroPos_);
}

// They come in a bunch.
void CrossBreedSelectorRope::LateSetup() {
  const Vector3 first = points_.front().trans->Position();
  const float middle = static_cast<float>(points_.size()) / 2;
  for (size_t i = 1; i + 1 < points_.size(); ++i) {
    // Of seven points the middle is 3.5: the second bag is put 1.5 / 3.5 * 5.2 = 2.2 above the
    // left end, the third 0.7. Pinned, they stay bunched until the delay is over.
    const float place = static_cast<float>(i), high = i == 1 ? -1 : std::abs(place - middle) / middle * 5.2f;
    points_[i].pinned = true;
    points_[i].trans->SetPosition(first + Vector3(0.25f * place, high, i % 2 ? -0.5f : 0.5f));
  }
}

// --- Each frame

bool CrossBreedSelectorRope::IsStationary() const {
  return std::abs(dragRopeTarget_.x - Owner().Position().x) < kStill;
}

void CrossBreedSelectorRope::LateTick() {
  const float seconds = Time::DeltaTime();
  now_ += seconds;
  if (doingIntro_ && now_ > introDelay) {
    if (std::exchange(doingIntroDelay_, false))
      for (size_t i = 1; i + 1 < points_.size(); ++i) points_[i].pinned = false;
    // The introduction ends by place and not by time, so its curve has to come to 1.
    if (std::abs(Owner().Position().x - introX_) < kStill) {
      doingIntro_ = false;
      dragRopeTarget_ = Owner().Position();
    }
  }
  TurnBags(seconds);
  // A long frame is cut to six steps, so a hitch can't bring on ever more work; what is less than
  // a step is kept for the next frame.
  left_ = std::min(left_ + seconds, 6 * SeedVerletPoint::kStep);
  for (; left_ >= SeedVerletPoint::kStep; left_ -= SeedVerletPoint::kStep) Step();
  const float before = Owner().Position().x;
  if (doingIntro_ || !IsStationary()) MoveRow(seconds);
  Sound(std::abs(Owner().Position().x - before) / std::max(0.001f, seconds), seconds);
}

void CrossBreedSelectorRope::Step() {
  for (SeedVerletPoint& point : points_) point.Update(releaseToTarget, releaseDamp);
  for (size_t i = distances_.size(); i-- > 0;) {
    edge.origDistance = distances_[i];
    edge.Update(points_[i], points_[i + 1], now_);
  }
}

void CrossBreedSelectorRope::MoveRow(float seconds) {
  const Vector3 place = Owner().Position();
  Vector3 next;
  if (doingIntro_) {
    const float share = introductionCurve(std::max(0.0f, now_ - introDelay));
    next = dragRopeIntroPos_ + (dragRopeTarget_ - dragRopeIntroPos_) * share;
  } else if (draggingRope_) {
    next = Lerp(place, dragRopeTarget_, Clamp01(dragRopeSpeed * seconds));
    // Taken from the real motion, so that on release the row goes on at the speed it had.
    if (seconds > 0) dragRopeSpeed_ = (next - place) * (1 / seconds);
  } else {
    next = place + dragRopeSpeed_ * seconds;
    // It slows down evenly. Below a speed of 0.1 the target is put where the row is, which makes
    // it stationary.
    dragRopeSpeed_.x = MoveTowards(dragRopeSpeed_.x, 0, releaseRopDeceleration * seconds);
    dragRopeReleaseSpeed_ = dragRopeSpeed_;
    // Ahead of it as long as it runs: it would stop where it comes by.
    dragRopeTarget_ = dragRopeSpeed_.SqrLength() < 0.01f ? next : next + dragRopeSpeed_;
  }
  Owner().SetPosition(next);
}

void CrossBreedSelectorRope::Sound(float speed, float seconds) {
  audioSpeedRef_ += (speed - audioSpeedRef_) * Clamp01(seconds * 10);
  if (audioSpeedRef_ <= 0.01f) return;
  const float fast = Clamp01(audioSpeedRef_ / 50);
  Sounds().PlayLoop("breedPullBag", loopSource_, Owner().Position(), fast, 0.7f + 0.6f * fast);
}

// Upright between its neighbours.
Vector3 CrossBreedSelectorRope::Bend(size_t point) const {
  const Vector3 before = points_[point - 1].pos - points_[point].pos,
                after = points_[point + 1].pos - points_[point].pos;
  const float lengths = before.Length() * after.Length();
  if (lengths < 1e-7f) return {0, 1, 0};
  // For a straight rope the angle is 180, and the direction to the left neighbour turned by -90
  // points straight up. The clamp is for rounding: acos has no result just outside -1 to 1.
  const float angle = std::acos(Clamp(Dot(before, after) / lengths, -1.0f, 1.0f)) * kRadToDeg;
  return Quaternion::Euler(0, 0, -angle / 2) * before;
}

// A bag leans with the rope, and lags behind its motion.
void CrossBreedSelectorRope::TurnBags(float seconds) {
  // In a drag it takes twice the speed for the same lean.
  const float fast = draggingRope_ ? 100.0f : 50.0f;
  for (size_t i = 1; i + 1 < points_.size(); ++i) {
    if (points_[i].pinned) continue;
    const Quaternion bend = Slerp({}, Quaternion::LookRotation({0, 0, 1}, Bend(i)), 0.5f);
    const Vector3 &moves = boxes_[i - 1]->velocity, way = moves.Normalized();
    // Moving at 50 to the right with no drag, way is (1, 0, 0) and the bag looks to (-0.3, 0, 1),
    // slightly against its motion.
    const Vector3 looks(-way.x * 0.3f * std::min(std::abs(moves.x) / fast, 1.0f),
                        way.y * 0.7f * std::min(std::abs(moves.y) / fast, 1.0f),
                        0.5f - way.z + 0.5f * std::min(moves.Length() / fast, 1.0f));
    SceneObject& bag = *points_[i].trans;
    const Quaternion wanted = Owner().Rotation().Inverse() * bend * Quaternion::LookRotation(looks);
    bag.SetLocalRotation(Slerp(bag.LocalRotation(), wanted, Clamp01(seconds * 10)).Normalized());
  }
}

// --- The finger

void CrossBreedSelectorRope::OnTouchStart(const PanState& panState) {
  touchStartTime_ = now_;
  initialTouchPos_ = panState.CurrentTransformedPosition;
  const auto away = [this](const auto& box) { return Distance(box->Owner().Position(), initialTouchPos_); };
  const auto nearest = std::ranges::min_element(boxes_, {}, away);
  // This also halts a row that still runs, as it is now at its target.
  dragRopeStartPos_ = dragRopeTarget_ = Owner().Position();
  if (nearest == boxes_.end()) return;
  pressedIndex_ = static_cast<int>(nearest - boxes_.begin()) + 1;
  if (goingToIdlePoint_ >= 0 && goingToIdlePoint_ != pressedIndex_)
    points_[static_cast<size_t>(goingToIdlePoint_)].StopGoingToIdle(now_);
  // Kept so that the bag doesn't jump with its middle to the finger.
  touchOffset_ = (*nearest)->Owner().Position() - initialTouchPos_;
  points_[static_cast<size_t>(pressedIndex_)].pinned = true;
  (*nearest)->OnTouchStart();
}

void CrossBreedSelectorRope::OnTouchUpdate(const PanState& panState) {
  if (pressedIndex_ >= 0) return HoldBag(panState);
  if (draggingRope_) DragRow(panState.CurrentTransformedPosition);
}

// It gives way less and less. Drawn aside it takes the row along; drawn down it lets a seed go.
void CrossBreedSelectorRope::HoldBag(const PanState& panState) {
  const float seconds = Time::DeltaTime(), held = now_ - touchStartTime_;
  const Vector3& finger = panState.CurrentTransformedPosition;
  const Vector3 way = finger - initialTouchPos_;
  // across has lost its sign and gets it back from Sign(way.x) below; way.y goes in with its own.
  const float across = horizontalDragMoveDampenCurve(std::abs(way.x)),
              down = verticalDragMoveDampenCurve(way.y) + onTouchCurve(held);
  SceneObject& bag = *points_[static_cast<size_t>(pressedIndex_)].trans;
  const Vector3 away = (bag.Position() - finger).Normalized();
  // The limits allow a lean of 0.15 to 0.7 at most, about 12 degrees.
  const Quaternion hangs =
      Quaternion::LookRotation({0, 0, 1}, {Clamp(away.x, -0.15f, 0.15f), std::max(away.y, 0.7f), 0});
  bag.SetLocalRotation(Slerp(bag.LocalRotation(), hangs, Clamp01(seconds * 15)).Normalized());
  const Vector3 wanted = initialTouchPos_ + touchOffset_ + Vector3(Sign(way.x) * across, down, way.z);
  bag.SetLocalPosition(
      Lerp(bag.LocalPosition(), Owner().InverseTransformPoint(wanted), Clamp01(seconds * 40)));

  // Comes before the weight, so that a move aside is taken for a drag and the seed goes back.
  if ((across > kAside || panState.Touch->HorizontallySlided()) && CanBeDragged()) {
    draggingRope_ = true;
    dragRopeTouchStartPos_ = finger;
    dragRopeStartTime_ = now_;
    return OnTouchEnd(nullptr, false);
  }
  // In the first tenth of a second no seed shows, so a quick tap squeezes one out instead.
  if (held <= 0.1f) return;
  // down is negative in a pull: across 0.1 and down -0.6 make 0.1 + 0.8 = 0.9, not yet enough.
  const float weight = across - down / kFullPull;
  boxes_[static_cast<size_t>(pressedIndex_) - 1]->SeedAppear(weight);
  if (weight > 1) OnTouchEnd(nullptr, true);
}

// First from where it took hold of the row, soon from where it came down: nothing jumps.
void CrossBreedSelectorRope::DragRow(const Vector3& finger) {
  // If the finger came down at 0, took the row at 2 and is now at 3, it moves the row by 1 at
  // first and by 3 after 0.3 seconds.
  const float share = SmoothStep(0, 1, Clamp01((now_ - dragRopeStartTime_) / 0.3f)),
              from = Lerp(dragRopeTouchStartPos_.x, initialTouchPos_.x, share);
  dragRopeTarget_ = Lerp(dragRopeTarget_, dragRopeStartPos_ + Vector3(finger.x - from, 0, 0),
                         Clamp01(Time::DeltaTime() * 30));
}

void CrossBreedSelectorRope::OnTouchEnd(const PanState* panState, bool pulledBag) {
  const Toolkit::STTouch* touch = panState ? panState->Touch : nullptr;
  if (pressedIndex_ >= 0) {
    goingToIdlePoint_ = std::exchange(pressedIndex_, -1);
    points_[static_cast<size_t>(goingToIdlePoint_)].pinned = false;
    const bool isPulled =
        touch && ((touch->VerticallySlided() && !touch->HorizontallySlided()) || touch->Tapped());
    boxes_[static_cast<size_t>(goingToIdlePoint_) - 1]->OnTouchEnd(pulledBag || isPulled);
  }
  // No panState means that HoldBag called and the finger is still down; draggingRope_ has to
  // outlive this call, or the drag would end as it begins.
  if (!panState) return;
  if (draggingRope_ && touch && touch->HorizontallyPanned()) {
    const float speed = panState->GetSpeed().x;
    if (std::abs(speed) > kHardPull)
      Sounds().PlayEffect("breedPullBagHard", panState->CurrentTransformedPosition);
    // Flicked on while it still runs, it doesn't lose what it had.
    if (touch->IsInTapTime() && speed * dragRopeReleaseSpeed_.x > 0 &&
        std::abs(dragRopeSpeed_.x) < std::abs(dragRopeReleaseSpeed_.x))
      dragRopeSpeed_ = dragRopeReleaseSpeed_;
    // After a run at 20 and a drag at 8, a quick flick at 30 the same way gives 20 + 3 = 23, and
    // not 11.
    dragRopeSpeed_.x += speed * 0.1f;
  }
  draggingRope_ = false;
}

// --- Its ends

Vector3 CrossBreedSelectorRope::LoopLeft(const Vector3& localPos) {
  std::rotate(boxes_.begin(), std::prev(boxes_.end()), boxes_.end());
  // The ends stay; of seven points, points_[5] becomes points_[1]. Its old place has to be read
  // before MoveTo, as the selector takes it for the next entry on the other side.
  std::rotate(points_.begin() + 1, points_.end() - 2, points_.end() - 1);
  const Vector3 before = points_[1].origPos;
  points_[1].MoveTo(localPos);
  UpdateEdgeDistance();
  boxes_.front()->Loop();
  return before;
}

Vector3 CrossBreedSelectorRope::LoopRight(const Vector3& localPos) {
  std::rotate(boxes_.begin(), std::next(boxes_.begin()), boxes_.end());
  std::rotate(points_.begin() + 1, points_.begin() + 2, points_.end() - 1);
  SeedVerletPoint& point = *(points_.end() - 2);
  const Vector3 before = point.origPos;
  point.MoveTo(localPos);
  UpdateEdgeDistance();
  boxes_.back()->Loop();
  return before;
}

// The index would now mean another bag. The ends follow the outermost bags at their rest distance.
void CrossBreedSelectorRope::UpdateEdgeDistance() {
  goingToIdlePoint_ = -1;
  points_.front().MoveTo(points_[1].origPos - Vector3(distances_.front(), 0, 0));
  points_.back().MoveTo((points_.end() - 2)->origPos + Vector3(distances_.back(), 0, 0));
}

// --- What is seen of it

void CrossBreedSelectorRopeMesh::LateTick() {
  std::vector<Vector3> line;
  for (const SceneObject* place : rootTrans->Children())
    line.push_back(tube->Owner().InverseTransformPoint(place->Position()));
  if (line.size() < 2) return;
  // The children keep their order when a bag changes ends, so x decides and not the list.
  std::ranges::sort(line, {}, &Vector3::x);
  // It goes on out of sight.
  const Vector3 further(5, 0.4f, 0);
  // Five more points on both sides, together 25 further out and 2 higher.
  for (int i = 0; i < 5; ++i) {
    line.insert(line.begin(), line.front() + Vector3(-further.x, further.y, 0));
    line.push_back(line.back() + further);
  }
  tube->SetLine(std::move(line));
}

}  // namespace Greenvat
