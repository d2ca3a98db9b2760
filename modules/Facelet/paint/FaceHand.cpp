/*
 * Moves one piece of a face with the finger and settles what becomes of it. A new piece comes in
 * through DragStarted; one on the face is only noted by Aim until Drag starts to move it. Both go
 * on to Follow, and GestureEnded acts on what the last Follow found.
 */
#include "modules/Facelet/paint/FaceHand.h"

#include "engine/physics3d/Physics3D.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "modules/Facelet/doll/CharacterAnimation.h"
#include "modules/Facelet/game/UserInteraction.h"
#include "modules/Facelet/paint/Loose.h"

using namespace engine;

namespace Facelet {

// Far above the orders from 10 up that GestureEnded deals out.
constexpr int kOnTop = 1000;

void FaceHand::DragStarted(const Ref<FaceStampPaint>& part, Vector2 position) {
  part_ = part;
  isDragging_ = true;
  draggingOldFaceStamp_ = false;
  userInteraction_.Doll().FreezeAnimationInPose("Head");
  part_->SetOrder(kOnTop);
  Follow(position);
}

void FaceHand::Drag(const Gesture& gesture) {
  if (!part_) return;
  if (gesture.phase == GesturePhase::Started) {
    isDragging_ = true;
    userInteraction_.Doll().FreezeAnimationInPose("Head");
    userInteraction_.PlayTake2();
    part_->SetOrder(kOnTop);
  }
  if (gesture.phase != GesturePhase::Ended) Follow(gesture.position);
}

// Above the finger, so that it is seen.
void FaceHand::Follow(Vector2 position) {
  Camera& camera = *Camera::Main();
  float high = camera.WorldToScreen({0, part_->Height(), 0}).y - camera.WorldToScreen({}).y;
  // Lifts the lower edge of what is seen clear of the finger: with half the picture seen below its
  // middle and high at 100, that is 50 plus Pixels(44).
  position.y += part_->SeenBelow() / part_->Height() * high + Pixels(44);
  RaycastHit3D hit;
  Ref<BodyPart> head = userInteraction_.PartAt(position, true, hit);
  isPlaced_ = head && part_->Place(*head, camera.ScreenRay(position));
  part_->Owner().SetActive(isPlaced_);
  if (isPlaced_)
    userInteraction_.LoosePicture().Hide();
  else
    userInteraction_.LoosePicture().Show(position, part_->Picture(), Color::White(), high, part_->FlipX());
}

void FaceHand::GestureEnded() {
  Ref<FaceStampPaint> part = std::exchange(part_, nullptr);
  // The members go back to "old" and "placed", which is what a piece noted by Aim is.
  bool isOld = std::exchange(draggingOldFaceStamp_, true), placed = std::exchange(isPlaced_, true);
  if (!part || !std::exchange(isDragging_, false)) return;  // two fingers change nothing of it
  if (placed) {
    Game::editedBodyPart = "Head";
    // The loop below numbers by this order, so the last sibling ends on top.
    part->Owner().SetAsLastSibling();
    userInteraction_.PlayPlaced();
    if (!isOld) userInteraction_.Doll().PlayFaceReaction(part->Kind());
  } else {
    // A piece pulled off the face is still a child of the head, so it has to go before the loop.
    DestroyNow(&part->Owner());
    userInteraction_.PlayAwayDelayed();
    userInteraction_.LoosePicture().FallAway();
    userInteraction_.WaitForFall();
  }
  // Later ones lie on top.
  int order = 10;
  for (const Ref<FaceStampPaint>& one : userInteraction_.Doll().GetAllBelow<FaceStampPaint>())
    one->SetOrder(order++);
  userInteraction_.CheckMaxFaceparts();
}

}  // namespace Facelet
