/*
 * Dresses a doll from a list of paint, stamps and face parts. Dress first strips it with Undress,
 * then goes through its body parts by name and hands the one called "Head" to GiveFace. Entries
 * that name no part of this doll have no effect.
 */
#include "modules/Facelet/StartCharacters.h"

#include "engine/scene/World.h"
#include "modules/Facelet/BodyPart.h"
#include "modules/Facelet/FacePart.h"

using namespace engine;

namespace Facelet {

void GiveFace(BodyPart& head, const std::vector<FacePlace>& face, const Ref<Material>& material) {
  int order = 10;
  for (const FacePlace& place : face) {
    Ref<FacePart> part = FacePart::Make(place.picture, material, place.flipped);
    // The ray starts 3 in front of the head, in the head's own space. Only parts that find a place
    // take a number, and later ones lie on top.
    if (part->Place(head,
                    {head.Owner().TransformPoint({place.at.x, place.at.y, -3}), head.Owner().Forward()}))
      part->SetOrder(order++);
    else
      DestroyNow(&part->Owner());
  }
}

void Undress(const SceneObject& doll) {
  for (const Ref<BodyPart>& part : doll.GetAllBelow<BodyPart>()) part->Wipe();
  for (const Ref<FacePart>& part : doll.GetAllBelow<FacePart>()) DestroyNow(&part->Owner());
}

void Dress(const SceneObject& doll, const StartCharacter& character, const Ref<Material>& faceMaterial) {
  Undress(doll);
  for (const Ref<BodyPart>& part : doll.GetAllBelow<BodyPart>()) {
    // Paint goes on before the stamps, and each stamp is fixed before the next is shown.
    for (const PaintBand& band : character.paint)
      if (band.part == part->OwnerName()) part->Paint(band.from, band.to, band.color);
    for (const StampPlace& stamp : character.stamps) {
      if (stamp.part != part->OwnerName()) continue;
      part->Show({stamp.picture, stamp.at, stamp.size, 0, stamp.color, false});
      part->Fix();
    }
    if (part->OwnerName() == "Head") GiveFace(*part, character.face, faceMaterial);
  }
}

}  // namespace Facelet
