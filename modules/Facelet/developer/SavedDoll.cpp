/*
 * Writes the doll's face and skins out and reads them back in. Each face piece takes three
 * preference entries, for name, place and flip, numbered from 0, and the total is stored under
 * kFaceParts. The paint and the stamps of a body part become PNG files named after it. Loading
 * builds the face from the preferences, then covers the body parts with the pictures; the text
 * file is only written.
 */
#include "modules/Facelet/developer/SavedDoll.h"

#include <cstring>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "framework/delivery/backup/Hashes.h"
#include "modules/Facelet/doll/BodyPart.h"
#include "modules/Facelet/doll/StartCharacters.h"

using namespace engine;
using MirelStorage::Base64;

namespace Facelet {

// Key(0, "flipX") gives facelet_facepart0_flipX. Saving and loading both come through here, which
// is how they meet.
std::string SavedDoll::Key(int facePart, const char* what) {
  return "facelet_facepart" + std::to_string(facePart) + "_" + what;
}
std::string SavedDoll::File(const std::string& name) { return Application::Where().data + "/" + name; }

// --- A place, as the preferences keep it: a zero, and three numbers of four bytes

static std::string PlaceToText(const Vector3& place) {
  // One spare byte and 12 for the floats, 13 in all. PlaceFromText skips the first, so both must
  // agree on this layout.
  std::string bytes(1 + 3 * sizeof(float), '\0');
  const float numbers[] = {place.x, place.y, place.z};
  std::memcpy(&bytes[1], numbers, sizeof numbers);
  return Base64::Encode(bytes);
}

static Vector3 PlaceFromText(const std::string& text) {
  float numbers[3] = {};
  std::string bytes = Base64::Decode(text);
  // More than 12 bytes means that the spare one and all three floats are there. Anything shorter
  // leaves 0, 0, 0.
  if (bytes.size() > sizeof numbers) std::memcpy(numbers, &bytes[1], sizeof numbers);
  return {numbers[0], numbers[1], numbers[2]};
}

// --- Saved

void SaveCharacter::Save(const std::string& part) const {
  Log::Info("Save!", this);
  if (part == "Head") SaveFaceParts();
  // "Head" passes here too, so its skin is saved after its face; "Legs" goes on to the two parts
  // below.
  if (part != "Legs") return SaveTextures(part);
  SaveTextures("LegL");
  SaveTextures("LegR");
}

void SaveCharacter::SaveFaceParts() const {
  int count = 0;
  std::string text;
  for (const Ref<FaceStampPaint>& part : GetAllBelow<FaceStampPaint>()) {
    Vector3 place = part->Owner().LocalPosition();
    Preferences::SetString(SavedDoll::Key(count, "name"), part->OwnerName());
    Preferences::SetString(SavedDoll::Key(count, "pos"), PlaceToText(place));
    Preferences::SetInt(SavedDoll::Key(count, "flipX"), part->FlipX() ? 1 : 0);
    text += Format("{0}{{name: {1}, at: [{2}, {3}]{4}}}", count ? ", " : "", part->OwnerName(), place.x,
                   place.y, part->FlipX() ? ", flipped: true" : "");
    ++count;
  }
  // The count decides what loading sees; entries numbered beyond it, from an earlier and larger
  // face, stay behind unread.
  Preferences::SetInt(SavedDoll::kFaceParts, count);
  Files::Write(SavedDoll::File("Char_Faceparts.txt"), "- id: 0\n  face: [" + text + "]\n");
}

void SaveCharacter::SaveTextures(const std::string& part) const {
  for (const Ref<BodyPart>& one : GetAllBelow<BodyPart>()) {
    if (one->OwnerName() != part) continue;
    Files::Write(SavedDoll::File(part + "_paint.png"), one->Paint()->EncodePng());
    Files::Write(SavedDoll::File(part + "_stamps.png"), one->Stamps()->EncodePng());
  }
}

// --- Loaded

void LoadCharacter::Load(const FacePieces& pieces) const {
  LoadFaceParts(pieces);
  LoadTextures();
}

void LoadCharacter::LoadFaceParts(const FacePieces& pieces) const {
  std::vector<FacePlace> face;
  for (int i = 0; i < Preferences::GetInt(SavedDoll::kFaceParts); ++i) {
    Vector3 place = PlaceFromText(Preferences::GetString(SavedDoll::Key(i, "pos")));
    face.push_back({Preferences::GetString(SavedDoll::Key(i, "name")),
                    {place.x, place.y},
                    Preferences::GetInt(SavedDoll::Key(i, "flipX")) == 1});
  }
  GiveFace(Owner(), face, pieces);
}

void LoadCharacter::LoadTextures() const {
  auto read = [](const std::string& name) {
    std::optional<std::string> bytes = Files::Read(SavedDoll::File(name));
    // A picture that can't be read becomes an empty Ref, so one missing file doesn't keep the
    // other parts from being covered.
    return bytes ? Texture::FromBytes(*bytes) : Ref<Texture>();
  };
  for (const Ref<BodyPart>& part : GetAllBelow<BodyPart>())
    part->Cover(read(part->OwnerName() + "_paint.png").Get(), read(part->OwnerName() + "_stamps.png").Get());
}

}  // namespace Facelet
