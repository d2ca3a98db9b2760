// How pieces hold on to each other.
#include <algorithm>
#include <cmath>

#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/sounds/AudioHubs.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

// Goes from the piece's frame to the root's, and from there into the world when the root has an
// object; otherwise the result stays in the root's frame.
Vector3 FoodAttachmentPoint::position() const {
  const FoodInstance& root = *ownerInstance->rootFoodInstance;
  Vector3 inRoot = ownerInstance->objectTransform.Point(localPosition);
  return root.Object ? root.Object->Place().Point(inRoot) : inRoot;
}

FoodInstance::~FoodInstance() {
  // The partner points back here, so its pointer is cleared before this point goes.
  for (const auto& point : AttachmentPoints)
    if (!point->IsFree()) point->connectedPoint->connectedPoint = nullptr;
}

FoodAttachmentPoint& FoodInstance::AddPoint(const Vector3& position, const Vector3& normal) {
  // Each point has its own allocation, because partners keep its address and the list may move
  // when it grows.
  AttachmentPoints.push_back(std::make_unique<FoodAttachmentPoint>());
  FoodAttachmentPoint& point = *AttachmentPoints.back();
  point.ownerInstance = this;
  point.localPosition = position;
  point.localNormal = normal;
  return point;
}

void FoodInstance::Link(FoodAttachmentPoint& mine, FoodAttachmentPoint& others) {
  mine.connectedPoint = &others;
  others.connectedPoint = &mine;
  // Set on the upper side alone. A connected point without it therefore leads to the parent, which
  // is how PointToParent finds it.
  mine.below = others.ownerInstance;
}

FoodAttachmentPoint* FoodInstance::PointToParent() const {
  for (const auto& point : AttachmentPoints)
    if (!point->IsFree() && !point->below) return point.get();
  return nullptr;
}

bool FoodInstance::GotAttachments() const {
  return std::ranges::any_of(AttachmentPoints, [](const auto& point) { return !point->IsFree(); });
}

// The matrix goes in front, so it takes places in the old root's frame over into the new one's.
void FoodInstance::SetRoot(FoodInstance& root, const Matrix4& intoItsFrame) {
  ForEachPiece([&](FoodInstance& piece) {
    piece.objectTransform = intoItsFrame * piece.objectTransform;
    piece.rootFoodInstance = &root;
  });
}

// Makes this piece the top of its tree by turning each link on the way up. With A over B over C,
// turning C gives C over B over A.
void FoodInstance::TurnOver() {
  FoodAttachmentPoint* up = PointToParent();
  if (!up) return;
  Ref<FoodInstance> parent = up->connectedPoint->ownerInstance;
  // The parent turns first: once its side of this link loses `below`, it would look like a way up
  // and PointToParent could pick it.
  parent->TurnOver();
  up->below = parent;
  up->connectedPoint->below = nullptr;
}

// --- Joining

void FoodInstance::AttachTrash(const Ref<FoodInstance>& trashInstance) {
  const Vector3 &offset = trashInstance->OriginBlueprint->TrashOriginOffset, normal(0, 0, 1);
  FoodAttachmentPoint &mine = AddPoint(offset, normal), &others = trashInstance->AddPoint({}, normal);
  mine.CombineRender = others.CombineRender = true;
  // The offset is in this piece's frame; objectTransform takes it into the root's.
  trashInstance->SetRoot(*rootFoodInstance, objectTransform * Matrix4::Translate(offset));
  Link(mine, others);
}

void FoodInstance::AttachFood(FoodInstance& otherFi, const Vector3& worldPos, float worldRad) {
  Ref<FoodInstance> root = rootFoodInstance, otherRoot = otherFi.rootFoodInstance, other = &otherFi;
  Ref<FoodGameObject> food = root->Object, joined = otherRoot->Object;
  // Two pieces of one tree can't be joined, as that would close a ring.
  if (root == otherRoot || !food || !joined) return;
  Matrix4 fromWorld = food->Place().Inverse();
  // With the other piece on top, the next call reaches its whole tree and not just what hung below
  // it.
  other->TurnOver();
  other->SetRoot(*root, fromWorld * joined->Place());
  // An angle of 0 points along y, a quarter turn along x. The other piece gets the opposite
  // normal.
  Vector3 normal(std::sin(worldRad), std::cos(worldRad), 0);
  auto pointOn = [&](FoodInstance& piece, const Vector3& way) -> FoodAttachmentPoint& {
    Matrix4 intoPiece = piece.objectTransform.Inverse() * fromWorld;
    return piece.AddPoint(intoPiece.Point(worldPos), intoPiece.Direction(way));
  };
  // Made after SetRoot, since the points are worked out from the piece's new place under this
  // root.
  FoodAttachmentPoint &mine = pointOn(*this, normal), &others = pointOn(*other, normal * -1.f);
  Link(mine, others);
  if (Ref<FoodController> foods = FoodController::Instance()) {
    // Its pieces live on under this root, so just the emptied object goes.
    foods->DestroyFoodGameObject(*joined);
    foods->SelectFood(root);
  }
  food->ShowShape();
}

// --- Tearing apart

Ref<FoodInstance> FoodInstance::DettachAttachment(FoodAttachmentPoint* attachment, STTouch* firstTouch,
                                                  STTouch* secondTouch) {
  Ref<FoodGameObject> food = rootFoodInstance->Object;
  if (!attachment || attachment->IsFree() || !food) return nullptr;
  FoodAttachmentPoint* far = attachment->connectedPoint;
  // The lower piece leaves, whichever side was asked. It and its finger are picked now, because
  // the loop below destroys both points.
  Ref<FoodInstance> leaves = attachment->below ? attachment->below : far->below;
  STTouch* finger = attachment->below ? secondTouch : firstTouch;
  for (FoodAttachmentPoint* point : {far, attachment}) {
    point->connectedPoint = nullptr;
    std::erase_if(point->ownerInstance->AttachmentPoints,
                  [&](const auto& one) { return one.get() == point; });
  }
  // Copied first, because SetRoot resets the piece to the identity as the root of its own frame.
  // Separate still needs the old place.
  Matrix4 place = leaves->objectTransform;
  leaves->SetRoot(*leaves, place.Inverse());
  food->ShowShape();
  Ref<FoodGameObject> own = food->Separate(leaves, place);
  Play(&GameAudioHub::FoodDettached);
  for (const Ref<FoodGameObject>& one : {food, own}) one->OnPinch();
  if (finger) own->Drag().TakeTouch(*finger, true);
  if (FoodController::Instance()) {
    FoodController::Instance()->AddPiece(own, *food);
    food->CheckValidObject();
  }
  return leaves;
}

bool FoodInstance::DetachAny() {
  FoodAttachmentPoint* point = PointToParent();
  // The link to the parent is preferred; the top piece has none and gives up a hanging one.
  auto hanging = std::ranges::find_if(AttachmentPoints, [](const auto& one) { return !one->IsFree(); });
  if (!point && hanging != AttachmentPoints.end()) point = hanging->get();
  return point && DettachAttachment(point);
}

void FoodInstance::DetachAll() {
  Ref<FoodInstance> self = this;  // nobody else may hold it
  // Each round cuts one link. A cut that fails returns false as well, so the loop can't spin on
  // it.
  while (DetachAny()) {
  }
}

}  // namespace Simmerly
