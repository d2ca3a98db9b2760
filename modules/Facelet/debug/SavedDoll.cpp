/*
 * Keeps a doll between runs and puts it back. Face pieces go to the preferences under numbered
 * keys with a count beside them, and body parts go to two PNG files each in the data folder.
 * Saving also writes the face as text, which loading doesn't read. Piece::Exchange lists the keys
 * once, and Write or Read decides which way the values go, so both directions stay in step.
 */
#include "modules/Facelet/debug/SavedDoll.h"

#include <cstring>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "framework/base/values/Hashes.h"
#include "modules/Facelet/doll/BodyPart.h"
#include "modules/Facelet/doll/StartCharacters.h"

using namespace engine;
using MirelStorage::Base64;

namespace Facelet {

// Key(2, "pos") gives facelet_facepart2_pos. Saved faces are found by these names, so a change
// here loses them.
std::string SavedDoll::Key(int facePart, const char* what) {
  return "facelet_facepart" + std::to_string(facePart) + "_" + what;
}
std::string SavedDoll::File(const std::string& name) { return Application::Where().data + "/" + name; }

namespace {

// --- A piece of the face in the preferences: one list writes and reads it

struct Piece {
  std::string name;
  Vector3 place;
  bool flipX = false;
  template <class Way>
  void Exchange(int number, const Way& way) {
    // A field added here is both saved and loaded, provided that Write and Read each have an
    // overload for its type.
    way(SavedDoll::Key(number, "name"), name);
    way(SavedDoll::Key(number, "pos"), place);
    way(SavedDoll::Key(number, "flipX"), flipX);
  }
};

// A place is a zero, and three numbers of four bytes.
struct Write {
  void operator()(const std::string& key, const std::string& text) const {
    Preferences::SetString(key, text);
  }
  void operator()(const std::string& key, bool is) const { Preferences::SetInt(key, is ? 1 : 0); }
  void operator()(const std::string& key, const Vector3& place) const {
    std::string bytes(1 + 3 * sizeof(float), '\0');
    const float numbers[] = {place.x, place.y, place.z};
    std::memcpy(&bytes[1], numbers, sizeof numbers);
    Preferences::SetString(key, Base64::Encode(bytes));
  }
};
struct Read {
  void operator()(const std::string& key, std::string& text) const { text = Preferences::GetString(key); }
  void operator()(const std::string& key, bool& is) const { is = Preferences::GetInt(key) == 1; }
  void operator()(const std::string& key, Vector3& place) const {
    float numbers[3] = {};
    const std::string bytes = Base64::Decode(Preferences::GetString(key));
    // Needs at least 13 bytes, the zero and 12 for the floats; with fewer the place stays at zero
    // instead of reading past the end.
    if (bytes.size() > sizeof numbers) std::memcpy(numbers, &bytes[1], sizeof numbers);
    place = {numbers[0], numbers[1], numbers[2]};
  }
};

}  // namespace

// --- Saved

void SaveCharacter::Save(const std::string& part) const {
  Log::Info("Save!", this);
  if (part == "Head") SaveFaceParts();
  if (part != "Legs") return SaveTextures(part);
  SaveTextures("LegL");
  SaveTextures("LegR");
}

void SaveCharacter::SaveFaceParts() const {
  int count = 0;
  std::string text;
  for (const Ref<FaceStampPaint>& part : GetAllBelow<FaceStampPaint>()) {
    Piece piece{part->OwnerName(), part->Owner().LocalPosition(), part->FlipX()};
    piece.Exchange(count, Write());
    text += Format("{0}{{name: {1}, at: [{2}, {3}]{4}}}", count ? ", " : "", piece.name, piece.place.x,
                   piece.place.y, piece.flipX ? ", flipped: true" : "");
    ++count;
  }
  // Tells loading how many pieces to read: after a save of five and then one of three, the keys
  // numbered 3 and 4 remain but are not read.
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
    Piece piece;
    piece.Exchange(i, Read());
    // Only x and y are handed on; z is stored but not used here.
    face.push_back({piece.name, {piece.place.x, piece.place.y}, piece.flipX});
  }
  GiveFace(Owner(), face, pieces);
}

void LoadCharacter::LoadTextures() const {
  auto read = [](const std::string& name) {
    std::optional<std::string> bytes = Files::Read(SavedDoll::File(name));
    // A file that gives no bytes becomes an empty Ref, and Cover is called all the same.
    return bytes ? Texture::FromBytes(*bytes) : Ref<Texture>();
  };
  for (const Ref<BodyPart>& part : GetAllBelow<BodyPart>())
    part->Cover(read(part->OwnerName() + "_paint.png").Get(), read(part->OwnerName() + "_stamps.png").Get());
}

}  // namespace Facelet
