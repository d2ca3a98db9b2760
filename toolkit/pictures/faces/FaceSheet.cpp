/*
 * Turns the text of face pieces into shapes at rest and the full numbers of each look. OnLoaded
 * walks the parts in order and hands each one to Read, which parses the shapes, copies their rest
 * and has Change write the words of a look over that copy. A look keeps its numbers at the same
 * index as the piece's shapes, so that Mix can blend two looks pair by pair.
 */
#include "toolkit/pictures/faces/FaceSheet.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Text.h"

using namespace engine;

namespace Pictures {

constexpr const char* kLooks[] = {"Happy", "Pleased", "Proud", "Surprised", "Disappointed", "Blink"};

void FaceSheet::Text::Fields(FieldVisitor& f) {
  f("name", name), f("shapes", shapes);
  for (const char* look : kLooks) f(look, looks[look]);
}

// Both looks must have equally many shapes, as two looks of one piece do, because to is read by
// the indexes of from. A share above 1 goes past the target: a tilt from 0 to 10 at 1.1 gives 11.
FaceLook Mix(const FaceLook& from, const FaceLook& to, float share) {
  FaceLook mixed;
  for (size_t i = 0; i < from.shapes.size(); ++i)
    mixed.shapes.push_back(Mix(from.shapes[i], to.shapes[i], share));
  mixed.whole = Mix(from.whole, to.whole, share);
  mixed.tilt = from.tilt + (to.tilt - from.tilt) * share;
  return mixed;
}

static bool Has(const std::vector<FaceShape>& shapes, const std::string& name) {
  return std::any_of(shapes.begin(), shapes.end(),
                     [&](const FaceShape& shape) { return shape.name == name; });
}

// "lash 2B2440 edge white wide 0" needs a shape called white.
static bool Suits(const std::string& text, const std::vector<FaceShape>& shapes) {
  std::vector<std::string> words = Split(text, ' ');
  if (Has(shapes, words[0])) return false;  // it has its own
  // Stops one word early, as a link needs a word after it.
  for (size_t i = 0; i + 1 < words.size(); ++i)
    for (const char* link : {"edge", "foot", "in", "on", "under"})
      if (words[i] == link && !Has(shapes, words[i + 1])) return false;
  return true;
}

// With forAll the change comes from the shared part, and a piece without that shape passes over
// it. In a piece's own changes an unknown name throws.
static void Change(const FaceChange& change, const FacePiece& piece, bool forAll, FaceLook& look) {
  for (const std::string& name : change.names) {
    if (name != "whole" && !Has(piece.shapes, name)) {
      if (forAll) continue;
      throw std::invalid_argument(piece.name + " has no shape " + name + ".");
    }
    for (const auto& [word, values] : change.words) {
      // The tilt belongs to the look and not to its FaceNumbers, so Apply can't reach it.
      if (name == "whole" && word == "tilt") {
        look.tilt = std::stof(values);
        continue;
      }
      for (size_t i = 0; i < piece.shapes.size(); ++i)
        if (piece.shapes[i].name == name) Apply(word, values, look.shapes[i]);
      if (name == "whole") Apply(word, values, look.whole);
    }
  }
}

FacePiece FaceSheet::Read(const Text& text, const Text* all) const {
  FacePiece piece;
  piece.name = text.name;
  // Those that lie behind may hang on those before them: all must be known first.
  std::vector<std::string> lines = text.shapes;
  std::vector<FaceShape> names;
  for (const std::string& line : lines) names.push_back({.name = Split(line, ' ')[0]});
  // An added line counts as known for the lines after it, so a shared shape can hang on an earlier
  // shared one. A shape of the piece's own keeps out the shared one of that name.
  if (all)
    for (const std::string& line : all->shapes)
      if (Suits(line, names)) {
        lines.push_back(line);
        names.push_back({.name = Split(line, ' ')[0]});
      }
  // The names are in the order of the lines, so a position among them is also the position in
  // piece.shapes.
  for (const std::string& line : lines) piece.shapes.push_back(ReadShape(line, names));
  for (const FaceShape& shape : piece.shapes) piece.rest.shapes.push_back(shape.rest);
  for (const char* name : kLooks) {
    // Fields visits looks by operator[], which makes an entry for each look; without one, at would
    // throw.
    std::vector<FaceChange> own = ReadChanges(text.looks.at(name));
    std::vector<FaceChange> shared = all ? ReadChanges(all->looks.at(name)) : std::vector<FaceChange>();
    // A look that nothing changes gets no entry, so FaceSprite::HasClip says no to it.
    if (own.empty() && shared.empty()) continue;
    // Starts from rest, then takes the shared changes, then the piece's own on top of them.
    FaceLook& look = piece.looks[name] = piece.rest;
    for (const FaceChange& change : shared) Change(change, piece, true, look);
    for (const FaceChange& change : own) Change(change, piece, false, look);
  }
  return piece;
}

void FaceSheet::OnLoaded() {
  const Text* all = nullptr;
  // The shared part holds only for the parts after it, so it has to stand first to reach them all.
  for (const Text& text : parts) {
    if (text.name == "All")
      all = &text;
    else
      pieces_.push_back(Read(text, all));
  }
}

// The pointer goes into pieces_ and holds only while that vector stays as it is.
const FacePiece* FaceSheet::Find(const std::string& name) const {
  auto found =
      std::find_if(pieces_.begin(), pieces_.end(), [&](const FacePiece& one) { return one.name == name; });
  return found == pieces_.end() ? nullptr : &*found;
}

}  // namespace Pictures
