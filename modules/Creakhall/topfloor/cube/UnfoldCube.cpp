#include "modules/Creakhall/topfloor/cube/UnfoldCube.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "modules/Creakhall/topfloor/cube/RythmCube.h"
#include "modules/Creakhall/utils/Utils.h"

using namespace engine;
using Fx = Creakhall::TopFloorCubeAudioHub;

namespace Creakhall {

// --- The net

CubeNet::Cell CubeNet::WayOf(Side way) {
  return {way == Right ? 1 : way == Left ? -1 : 0, way == Back ? 1 : way == Front ? -1 : 0};
}

int CubeNet::LyingAt(const Cell& cell) const {
  for (int face = 0; face < 6; ++face)
    if (lies_[static_cast<size_t>(face)] && cells_[static_cast<size_t>(face)] == cell) return face;
  return -1;
}

int CubeNet::LyingFaces() const {
  return static_cast<int>(std::ranges::count(lies_, true)) - (LyingAt(place_) >= 0);
}

// Without its base, what is ahead and what is behind must still hang together.
bool CubeNet::CanDropBase(Side way) const {
  const bool along = way == Left || way == Right;
  const Side ahead = way, behind = along ? (way == Left ? Right : Left) : (way == Front ? Back : Front);
  return !(IsOnCube(ahead) && IsOnCube(behind)) || IsOnCube(Up) || IsOnCube(along ? Front : Left) ||
         IsOnCube(along ? Back : Right);
}

void CubeNet::Turn(Side way) {
  const std::array<int, 6> was = faces_;
  static constexpr Side kRound[4][4] = {
      {Down, Left, Up, Right}, {Down, Right, Up, Left}, {Down, Front, Up, Back}, {Down, Back, Up, Front}};
  const auto& round = kRound[way - Left];
  for (size_t i = 0; i < 4; ++i) faces_[round[i]] = was[round[(i + 1) % 4]];
}

// Back on the net it takes up the face that it stood on; over free table it leaves that one behind.
CubeNet::Move CubeNet::Roll(Side way) {
  const Cell step = WayOf(way), next{place_.x + step.x, place_.z + step.z};
  const int base = faces_[Down], landing = LyingAt(next);
  Move move;
  if (landing >= 0) {
    if (faces_[way] != landing) return move;
    if (lies_[static_cast<size_t>(base)]) {
      lies_[static_cast<size_t>(base)] = false;
      move.takenUp = base;
    }
  } else {
    if (!IsOnCube(way) || (IsOnCube(Down) && !CanDropBase(way))) return move;
    if (IsOnCube(Down)) {
      lies_[static_cast<size_t>(base)] = true;
      cells_[static_cast<size_t>(base)] = place_;
      move.dropped = base;
    }
  }
  move.accepted = true;
  place_ = next;
  Turn(way);
  return move;
}

// --- The cube on the table

void TopFloorUnfoldCube::Setup() {
  for (const Ref<SceneObject>& face : facesTransform)
    rest_.push_back({face->LocalPosition(), face->LocalRotation()});
}

void TopFloorUnfoldCube::ResetPuzzle() {
  net_ = {};
  rollTime_ = countdown_ = throw_ = -1;
  graphicsPivot->SetLocalPosition({0, size_ / 2, 0});
  graphicsPivot->SetLocalRotation({});
  for (size_t i = 0; i < facesTransform.size(); ++i) {
    facesTransform[i]->SetParent(&*graphicsPivot, KeepPose::kLocal);
    facesTransform[i]->SetLocalPosition(rest_[i].position);
    facesTransform[i]->SetLocalRotation(rest_[i].rotation);
    facesTransform[i]->SetLocalScale(1);
  }
  insideBall->SetLocalPosition({});
  TopFloor::Here().travellersManager->SetIdleLow(false);
}

void TopFloorUnfoldCube::OnActivated() {
  ResetPuzzle();
  TopFloor::Here().travellersManager->SetIdleLow(true);
}

// Away from the side that is touched; else aslant, by the finger's side and height.
CubeNet::Side TopFloorUnfoldCube::WayFrom(const STTouch& touch) const {
  const Vector3 middle = graphicsPivot->Position();
  Vector3 way = SideUnder(touch) * -1;
  if (way == Vector3()) {
    const Vector3 finger = TouchAtZ(touch, middle.z);
    way = Owner().InverseTransformDirection(
        {finger.x < middle.x ? 1.0f : -1.0f, 0, finger.y > TopFloor::ShadowPlane() ? 1.0f : -1.0f});
  }
  return std::abs(way.x) > std::abs(way.z) ? (way.x > 0 ? CubeNet::Right : CubeNet::Left)
         : way.z > 0                       ? CubeNet::Back
                                           : CubeNet::Front;
}

// The upright side of the cube that the finger is on, as it looks from here; none elsewhere.
Vector3 TopFloorUnfoldCube::SideUnder(const STTouch& touch) const {
  const Ray ray = touch.ToRay();
  const Vector3 from = Owner().InverseTransformPoint(ray.origin) - graphicsPivot->LocalPosition(),
                along = Owner().InverseTransformDirection(ray.direction);
  const float half = size_ / 2;
  for (const auto& [side, start, step] :
       {std::tuple(Vector3(along.x > 0 ? -1.0f : 1.0f, 0, 0), from.x, along.x),
        {Vector3(0, 0, along.z > 0 ? -1.0f : 1.0f), from.z, along.z}}) {
    if (step == 0) continue;
    const Vector3 place = from + along * (((side.x + side.z) * half - start) / step);
    const float across = side.x == 0 ? place.x : place.z;
    if (std::abs(across) <= half && std::abs(place.y) <= half) return side;
  }
  return {};
}

void TopFloorUnfoldCube::OnTouchStart(STTouch& touch) {
  if (touch.Used || rollTime_ >= 0 || throw_ >= 0 || !IsNear(touch, graphicsPivot->Position(), 5)) return;
  touch.Used = true;
  const CubeNet::Side way = WayFrom(touch);
  const CubeNet::Cell step = CubeNet::WayOf(way);
  const CubeNet::Move move = net_.Roll(way);
  accepted_ = move.accepted;
  rollTime_ = 0;
  start_ = {graphicsPivot->LocalPosition(), graphicsPivot->LocalRotation()};
  const Vector3 ahead(static_cast<float>(step.x), 0, static_cast<float>(step.z));
  edge_ = start_.position + (ahead - Vector3(0, 1, 0)) * (size_ / 2);
  axis_ = {ahead.z, 0, -ahead.x};
  if (move.dropped >= 0) facesTransform[static_cast<size_t>(move.dropped)]->SetParent(&Owner());
  if (move.takenUp >= 0) facesTransform[static_cast<size_t>(move.takenUp)]->SetParent(&*graphicsPivot);
  AudioManager::PlayEffect(
      CubeSound(&Fx::unfoldCube_movementEffect), &touch, AudioManager::kOwnVolume,
      Utils::ComputeNotePitch(static_cast<float>(2 * net_.LyingFaces() + (accepted_ ? 0 : 12))));
}

void TopFloorUnfoldCube::Roll(float seconds) {
  if (rollTime_ < 0) return;
  rollTime_ += seconds;
  const Curve& curve = accepted_ ? roll_ : refuse_;
  const Quaternion turn = Quaternion::AngleAxis(curve(rollTime_), axis_);
  graphicsPivot->SetLocalPosition(edge_ + turn * (start_.position - edge_));
  graphicsPivot->SetLocalRotation(turn * start_.rotation);
  if (rollTime_ <= curve.Duration()) return;
  rollTime_ = -1;
  landed_ = {graphicsPivot->LocalPosition(), graphicsPivot->LocalRotation()};
}

void TopFloorUnfoldCube::ActiveTick() {
  const float seconds = Time::DeltaTime();
  Roll(seconds);
  CountDown(seconds);
}

// With one face left it trembles, and then it lets its ball go.
void TopFloorUnfoldCube::CountDown(float seconds) {
  static constexpr float kEnding = 2;
  if (throw_ >= 0) return Throw(seconds);
  if (!net_.IsUnfolded()) {
    if (std::exchange(countdown_, -1) > 0)
      AudioManager::PlayEffect(CubeSound(&Fx::unfoldCube_endingCancelEffect));
    return;
  }
  if (countdown_ < 0) {
    countdown_ = 0;
    AudioManager::PlayEffect(CubeSound(&Fx::unfoldCube_endingStartEffect));
    TopFloor::Here().travellersManager->ReactionObject();
  }
  countdown_ += seconds;
  const float share = Clamp01(countdown_ / kEnding);
  endingSource_ = AudioManager::PlayLoop(CubeSound(&Fx::unfoldCube_endingLoop), endingSource_, 0.0f,
                                         0.5f + 0.5f * share, Utils::ComputeNotePitch(5 * share));
  insideBall->SetLocalScale(1 + 0.15f * share * std::sin(countdown_ * 24));
  if (share < 1) return;
  throw_ = 0;
  from_ = insideBall->Position();
  to_ = static_cast<TopFloorRythmCube&>(*TopFloor::Here().cube->rythmCube.puzzleBase)
            .GetStartingPositionFarthestTo(graphicsPivot->Position());
  AudioManager::PlayEffect(CubeSound(&Fx::unfoldCube_spitOutBallEffect), from_);
  AudioManager::PlayEffect(CubeSound(&Fx::unfoldCube_spitOutBallSwooshEffect), from_);
}

// The last face turns over and throws it to where the next puzzle begins.
void TopFloorUnfoldCube::Throw(float seconds) {
  throw_ += seconds / 0.9f;
  const float share = Clamp01(throw_);
  const Quaternion turn = Quaternion::AngleAxis(flip_(throw_), axis_);
  graphicsPivot->SetLocalPosition(edge_ + turn * (landed_.position - edge_));
  graphicsPivot->SetLocalRotation(turn * landed_.rotation);
  insideBall->SetLocalScale(1 + 0.3f * std::sin(share * kPi));
  insideBall->SetPosition(Lerp(from_, to_ + Vector3(0, 0.5f, 0), share) +
                          Vector3(0, 4 * share * (1 - share) * 2.6f, 0));
  if (throw_ > 1) PlayConfettiAt(insideBall->Position());
}

}  // namespace Creakhall
