/*
 * Builds finished characters on a doll. Dress has Colour wipe the doll and put on its bands and
 * stamps, then gives a face to the part named Head. Bands and stamps find their part by its name,
 * so what names no part of the doll leaves no trace. OnLoaded joins another table's characters to
 * these.
 */
#include "modules/Facelet/doll/StartCharacters.h"

#include <algorithm>

#include "engine/scene/World.h"
#include "modules/Facelet/doll/BodyPart.h"
#include "modules/Facelet/paint/FaceStampPaint.h"

using namespace engine;

namespace Facelet {

void StartCharacters::OnLoaded() {
  if (friends) characters.insert(characters.end(), friends->characters.begin(), friends->characters.end());
  // Sorted after the join, so friends stand among the others by id; christmasCharacters keep their
  // own order.
  std::ranges::sort(characters, {}, &StartCharacter::id);
}

void GiveFace(BodyPart& head, const std::vector<FacePlace>& face, const FacePieces& pieces) {
  int order = 10;
  // The order goes up just for pieces that found their place, so later ones in the list get higher
  // numbers without gaps.
  for (const FacePlace& place : face) {
    Ref<FaceStampPaint> part = FaceStampPaint::Make(pieces, place.name, place.flipped);
    if (part->Place(head,
                    {head.Owner().TransformPoint({place.at.x, place.at.y, -3}), head.Owner().Forward()}))
      part->SetOrder(order++);
    else
      DestroyNow(&part->Owner());
  }
}

void GiveFace(const SceneObject& doll, const std::vector<FacePlace>& face, const FacePieces& pieces) {
  for (const Ref<BodyPart>& part : doll.GetAllBelow<BodyPart>())
    if (part->OwnerName() == "Head") GiveFace(*part, face, pieces);
}

void Undress(const SceneObject& doll) {
  for (const Ref<BodyPart>& part : doll.GetAllBelow<BodyPart>()) part->Wipe();
  for (const Ref<FaceStampPaint>& part : doll.GetAllBelow<FaceStampPaint>()) DestroyNow(&part->Owner());
}

void Colour(const SceneObject& doll, const StartCharacter& character) {
  Undress(doll);
  for (const Ref<BodyPart>& part : doll.GetAllBelow<BodyPart>()) {
    for (const PaintBand& band : character.paint)
      if (band.part == part->OwnerName()) {
        // With 100 rows, 0.25 to 0.5 starts at row 25 and takes 26: the extra row closes the gap
        // that rounding may leave.
        auto rows = static_cast<float>(part->Rows());
        part->PaintRows(static_cast<int>(band.from * rows),
                        static_cast<int>((band.to - band.from) * rows) + 1, band.color);
      }
    for (const StampPlace& stamp : character.stamps) {
      if (stamp.part != part->OwnerName()) continue;
      part->Stamp({stamp.picture, stamp.at, stamp.size, 0, stamp.color, false});
    }
    part->Refresh();
  }
}

void Dress(const SceneObject& doll, const StartCharacter& character, const FacePieces& pieces) {
  Colour(doll, character);
  GiveFace(doll, character.face, pieces);
}

}  // namespace Facelet
