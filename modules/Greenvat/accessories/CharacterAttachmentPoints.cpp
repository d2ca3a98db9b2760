/*
 * Finds the places on a plant where something can grow, fills them, and passes each frame and each
 * reaction on to what has grown. Setup comes first, as it collects the sockets of the body and
 * stores the hub and species that attaching relies on. TryAttach does the growing and appends the
 * sockets of the new growth to the same list, so that later ones can sit on it. Ticks and
 * reactions reach only filled points, in the order in which they were filled.
 */
#include "modules/Greenvat/accessories/CharacterAttachmentPoints.h"

#include <array>
#include <utility>

#include "engine/core/Random.h"
#include "modules/Greenvat/plants/PlantHub.h"

using namespace engine;

namespace Greenvat {

AttachmentPointType TypeOf(const std::string& socket) {
  struct Kind {
    std::string_view word;
    AttachmentPointType type;
  };
  static constexpr std::array kKinds{
      Kind{"eye_", AttachmentPointType::Eye}, Kind{"mouth_", AttachmentPointType::Mouth},
      Kind{"branch_", AttachmentPointType::Branch}, Kind{"blob_", AttachmentPointType::Blob}};
  // Both parts of the name count: "eye_l_jnt_attach" is an eye, but "eye_l" alone is no socket.
  // When several words occur, the first in the table wins.
  if (!socket.ends_with("jnt_attach")) return AttachmentPointType::None;
  for (const Kind& kind : kKinds)
    if (socket.find(kind.word) != std::string::npos) return kind.type;
  return AttachmentPointType::None;
}

std::vector<SceneObject*> SocketsOf(const Accessory& accessory) {
  std::vector<SceneObject*> sockets, open;
  // The accessory's root is tested as well as everything below it. One without a prefab has no
  // object and gives an empty list.
  if (accessory.Object()) open.push_back(&*accessory.Object());
  while (!open.empty()) {
    SceneObject* object = open.back();
    open.pop_back();
    if (TypeOf(object->Name()) != AttachmentPointType::None) sockets.push_back(object);
    for (SceneObject* child : object->Children()) open.push_back(child);
  }
  return sockets;
}

void CharacterAttachmentPoints::Setup(SceneObject& body, const PlantHub& hub, const PlantBlueprint& species,
                                      const ColorSet* colors) {
  // Hub, species and colours are kept as pointers and used again with each attachment, so they
  // must outlive this object.
  hub_ = &hub;
  species_ = &species;
  colors_ = colors;
  seed_ = static_cast<uint32_t>(Random::Range(1, 1 << 30));
  blinkApart_ = species.eyePlayback != EyePlaybacksMode::Synced;
  const bool isAlga = species.FigureName().starts_with("Algae");
  std::vector<SceneObject*> open{&body};
  while (!open.empty()) {
    SceneObject& object = *open.back();
    open.pop_back();
    // Counts every object, face sockets too, unlike the search for the picked accessory's place.
    if (!top_ || object.Position().y > top_->Position().y) top_ = &object;
    // Children are queued before the type is tested, because sockets also sit below joints that
    // are none themselves.
    for (SceneObject* child : object.Children()) open.push_back(child);
    const AttachmentPointType type = TypeOf(object.Name());
    if (type == AttachmentPointType::None) continue;
    const bool grows = type == AttachmentPointType::Branch || type == AttachmentPointType::Blob;
    attachmentPoints_.push_back(std::make_unique<AttachmentPoint>(&object, type, isAlga && grows));
    // What grows there shrinks along: at a socket of scale 1, the 0.5 that a floating accessory
    // gets comes to 0.35.
    if (isAlga && grows) object.SetLocalScale(object.LocalScale() * 0.7f);
    if (type == AttachmentPointType::Mouth) mouth_ = &object;
  }
  // Has to follow the loop, since it looks for the highest joint among the points made there.
  KeepPlaceForPicked(body);
}

// When that is a point, nothing else grows there.
void CharacterAttachmentPoints::KeepPlaceForPicked(SceneObject& body) {
  // Starting from the body means that there is always a place, even if nothing else qualifies. Of
  // equally high joints the first one met stays.
  SceneObject* highest = &body;
  std::vector<SceneObject*> open{&body};
  while (!open.empty()) {
    SceneObject& object = *open.back();
    open.pop_back();
    const AttachmentPointType type = TypeOf(object.Name());
    const bool isFace = type == AttachmentPointType::Eye || type == AttachmentPointType::Mouth;
    if (!isFace && object.Position().y > highest->Position().y) highest = &object;
    for (SceneObject* child : object.Children()) open.push_back(child);
  }
  pickedAccessoryAttachmentPointInfo_.transform = highest;
  for (const auto& point : attachmentPoints_) {
    if (point->transform.Get() != highest) continue;
    pickedAccessoryAttachmentPointInfo_.attachmentPoint = point.get();
    // Hanging null there marks the point as taken, so InterestedIn refuses every growth. It
    // doesn't count as holding a picked accessory either, so the random choice passes it over.
    point->AttachPickedAccessory(nullptr);
  }
}

const CharacterAttachmentPoints::PickedAccessoryAttachmentPointInfo&
CharacterAttachmentPoints::AttachPickedAccessory(Object accessory, Object& oldAccessory) {
  // Only the references change hands here; the caller gets the old object back and the place for
  // the new one.
  oldAccessory = std::exchange(pickedAccessoryAttached_, std::move(accessory));
  return pickedAccessoryAttachmentPointInfo_;
}

// --- What grows

bool CharacterAttachmentPoints::TryAttach(int32_t accessory, AttachmentPoint& point) {
  const AccessoryBlueprint* blueprint =
      hub_->Accessories() ? hub_->Accessories()->IDToBlueprint(accessory) : nullptr;
  // A hub without accessories and an unknown id both end here, as does a point that is taken or of
  // another kind.
  if (!blueprint || !point.InterestedIn(*blueprint)) return false;
  // Eyes that blink apart get the number of points filled so far added to the seed, so each
  // differs; synced ones share the seed.
  const uint32_t apart = blinkApart_ ? static_cast<uint32_t>(activeAttachmentPoints_.size()) : 0;
  const Accessory& grown = point.Attach(*blueprint, seed_ + apart);
  // Growths that aren't the species' own, such as those bred in from another parent, keep their
  // colours.
  if (colors_ && species_->Grows(accessory))
    grown.SwapColors(hub_->ColorsOf(species_->colorSetIndex), *colors_);
  activeAttachmentPoints_.push_back(&point);
  // This may move the list's storage, but the points themselves are held by unique_ptr, so
  // references and the active list stay valid.
  AddPointsOf(grown);
  return true;
}

// A growth may have eyes, or bear another one.
void CharacterAttachmentPoints::AddPointsOf(const Accessory& accessory) {
  // These points never float, even on algae; only sockets of the body do.
  for (SceneObject* place : SocketsOf(accessory))
    attachmentPoints_.push_back(std::make_unique<AttachmentPoint>(place, TypeOf(place->Name()), false));
}

void CharacterAttachmentPoints::Attach(int32_t accessory) {
  // Goes by index because a successful TryAttach appends to the list, which would invalidate
  // iterators.
  for (size_t i = 0; i < attachmentPoints_.size(); ++i)
    if (TryAttach(accessory, *attachmentPoints_[i])) return;
}

void CharacterAttachmentPoints::AttachAll(int32_t accessory) {
  // The size is read anew each turn, so sockets that a growth brings along are offered the same
  // accessory in this pass.
  for (size_t i = 0; i < attachmentPoints_.size(); ++i) TryAttach(accessory, *attachmentPoints_[i]);
}

void CharacterAttachmentPoints::AttachPrefilled(const PlantBlueprint& species) {
  // Fills only the sockets that exist by now: growths that bear eyes or mouths must be attached
  // before this for theirs to be filled.
  AttachAll(species.eyeAccessory);
  AttachAll(species.mouthAccessory);
}

void CharacterAttachmentPoints::SetMouthSize(float attribute) const {
  ForEach<MouthAccessory>([&](MouthAccessory& mouth) { mouth.SetSize(attribute); });
}

AttachmentPoint* CharacterAttachmentPoints::GetRandomAvailableAttachmentPointForType(AttachmentPointType type,
                                                                                     bool withPicked) const {
  std::vector<AttachmentPoint*> found;
  for (const auto& point : attachmentPoints_)
    if (point->type == type && (!point->HasAccessory() || (withPicked && point->HasPickedAccessory())))
      found.push_back(point.get());
  if (found.empty()) return nullptr;
  // The remainder keeps the index in range whatever the upper bound does: of 3 points, 3 would
  // become 0.
  return found[static_cast<size_t>(Random::Range(0, static_cast<int>(found.size()))) % found.size()];
}

// --- Each frame

void CharacterAttachmentPoints::Tick(float seconds) const {
  for (AttachmentPoint* point : activeAttachmentPoints_) point->Tick(seconds);
}

void CharacterAttachmentPoints::LookAt(bool doLookAt, const Vector3& position, float seconds) const {
  ForEach<EyeAccessory>([&](EyeAccessory& eye) { eye.UpdateLookAtPosition(doLookAt, position, seconds); });
}

// Draws the pupils that LookAt has moved, so LookAt should run first in a frame for the gaze to be
// current.
void CharacterAttachmentPoints::ShowFace(float shut, float open, float seconds) const {
  ForEach<EyeAccessory>([&](EyeAccessory& eye) { eye.Tick(shut, seconds); });
  ForEach<MouthAccessory>([&](MouthAccessory& mouth) { mouth.Tick(open, seconds); });
}

// --- What its face does

void CharacterAttachmentPoints::AnimateEyeReaction(std::string_view state) const {
  ForEach<EyeAccessory>([&](EyeAccessory& eye) { eye.AnimateID(state); });
}
void CharacterAttachmentPoints::AnimateMouthReaction(std::string_view state) const {
  ForEach<MouthAccessory>([&](MouthAccessory& mouth) { mouth.AnimateID(state); });
}
void CharacterAttachmentPoints::AnimateChewing(bool on) const {
  ForEach<MouthAccessory>([&](MouthAccessory& mouth) { mouth.AnimateChewing(on); });
}
void CharacterAttachmentPoints::AnimateHappyReaction() const {
  ForEach<AnimatedAccessory>([](AnimatedAccessory& part) { part.AnimateHappyReaction(); });
}

// Null until a mouth has been attached, though GetMouthTransform may already give its socket after
// Setup.
MouthAccessory* CharacterAttachmentPoints::GetMouth() const {
  for (const AttachmentPoint* point : activeAttachmentPoints_)
    if (auto* mouth = point->GetAccessory<MouthAccessory>()) return mouth;
  return nullptr;
}

}  // namespace Greenvat
