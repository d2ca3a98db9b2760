/*
 * Mixes elements out of text lines and named pieces. Instance loads the list, and the first call
 * of All or Find sends each line through Mix, whose results are kept in all_. Mix lays down the
 * body's fields first, then the line's own values, then its optional words, and calls AddPart at
 * the end for what grows on the body. Later steps override or read what earlier ones set, so their
 * order matters.
 */
#include "modules/Periodo/elements/ElementList.h"

#include <algorithm>
#include <sstream>

#include "engine/core/Text.h"
#include "modules/Periodo/game/Load.h"

using namespace engine;

namespace Periodo {

Color ToneOf(const Color& color, Tone tone) {
  float h, s, v;
  color.ToHsv(h, s, v);
  if (tone == Tone::Dark) return Color::Hsv(h, std::min(1.0f, s * 1.1f), v * 0.74f);
  if (tone == Tone::Light) return Color::Hsv(h, s * 0.55f, std::min(1.0f, v * 1.15f));
  if (tone == Tone::Accent) return Color::Hsv(Repeat(h + 0.42f, 1), std::max(0.45f, s), std::max(0.85f, v));
  return color;
}

void ElementBody::Fields(FieldVisitor& f) {
  f("name", name), f("like", like), f("top", top), f("bend", bend), f("side", side);
}
void ElementPart::Piece::Fields(FieldVisitor& f) {
  instance.Fields(f);
  f("tone", tone), f("mirror", mirror);
}
void ElementPart::Fields(FieldVisitor& f) {
  f("name", name), f("onTop", onTop), f("pieces", pieces), f("attached", attached), f("texture", texture);
}
void ElementList::Fields(FieldVisitor& f) {
  f("m_Bodies", m_Bodies), f("m_Parts", m_Parts), f("m_Faces", m_Faces), f("m_Elements", m_Elements);
}

// Loads on the first call, and tries again on the next one if that gave nothing.
Ref<ElementList> ElementList::Instance() {
  if (!*instance_) instance_ = Load<ElementList>("Elements.asset");
  return instance_;
}

template <class T>
static const T* Named(const std::vector<T>& all, const std::string& name) {
  auto found = std::find_if(all.begin(), all.end(), [&](const T& one) { return one.name == name; });
  return found == all.end() ? nullptr : &*found;
}

// A name that matches no part adds nothing and is no error. Needs BlobColor to be set already, as
// the tones are derived from it.
void ElementList::AddPart(BlobDescription& element, const ElementBody& body, const std::string& name) const {
  const ElementPart* part = Named(m_Parts, name);
  if (!part) return;
  if (part->texture) element.Texture = part->texture;
  element.AttachedObjects.insert(element.AttachedObjects.end(), part->attached.begin(), part->attached.end());
  for (const ElementPart::Piece& piece : part->pieces) {
    BlobOutgrowthInstance instance = piece.instance;
    if (piece.tone != Tone::Own) instance.color = ToneOf(element.BlobColor, piece.tone);
    // Scaled before the height is worked out, because the bend counts from the final x. With side
    // 1.5, top 1 and bend 0.2, a piece at x 0.5 moves to 0.75 and rises by 1 - 0.2 * 0.5625 =
    // 0.8875.
    instance.position.x *= body.side;
    if (part->onTop) instance.position.y += body.top - body.bend * instance.position.x * instance.position.x;
    element.OutgrowthInstances.push_back(instance);
    if (!piece.mirror) continue;
    // The bend uses x squared, so the twin sits at the same height and just x and the rotation
    // flip.
    instance.position.x *= -1;
    instance.rotation *= -1;
    element.OutgrowthInstances.push_back(instance);
  }
}

// 4FE0CF becomes 79, 224, 207: each cast keeps the lowest 8 bits of what is left after the shift.
// Text that doesn't start as a hex number makes stoul throw.
static Color ReadColor(const std::string& hex) {
  const auto value = static_cast<uint32_t>(std::stoul(hex, nullptr, 16));
  return Color32(static_cast<uint8_t>(value >> 16), static_cast<uint8_t>(value >> 8),
                 static_cast<uint8_t>(value));
}

// VOLTAGE K 0.7 2.5 0.35 reads as target K, middle 0.7, 2.5 seconds and range 0.35. The other
// conditions take just a target and a percentage.
static BlobEvo ReadEvo(const std::string& condition, std::istringstream& words) {
  BlobEvo evo;
  for (const EnumName& known : NamesOf<BlobEvoCondition>())
    if (condition == known.name) evo.Condition = static_cast<BlobEvoCondition>(known.value);
  words >> evo.TargetDescription >> evo.Percent;
  if (evo.Condition == BlobEvoCondition::VOLTAGE) words >> evo.Time >> evo.Range;
  return evo;
}

Ref<BlobDescription> ElementList::Mix(const std::string& line) const {
  std::istringstream words(line);
  std::string symbol, at, cell, bodyName, head, growth, face, color, word;
  int number = 0;
  // These nine words are required and come in this order; "at" is read only to get past it. A
  // missing word or a number that can't be read fails the stream, which the check below reports
  // with the whole line.
  words >> symbol >> number >> at >> cell >> bodyName >> head >> growth >> face >> color;
  const ElementBody* body = Named(m_Bodies, bodyName);
  if (!body || !words) throw std::invalid_argument("Not an element: " + line);
  Ref<BlobDescription> element = MakeAsset<BlobDescription>();
  // Has to come before the assignments below, or the body's values would overwrite those of the
  // line.
  CopyFields(*body->like, *element);
  element->SetName(symbol);
  element->AtomicNumber = number;
  const size_t comma = cell.find(',');
  element->Cell = {std::stof(cell.substr(0, comma)), std::stof(cell.substr(comma + 1))};
  element->BlobColor = element->GasColor = ReadColor(color);
  element->SmokeColor = ToneOf(element->BlobColor, Tone::Light).WithAlpha(0.7f);
  element->GasShineColor = ToneOf(element->BlobColor, Tone::Light);
  element->GasShadowColor = ToneOf(element->BlobColor, Tone::Dark);
  // An unknown face leaves the one that came with the body.
  if (const ElementFace* found = Named(m_Faces, face)) element->FaceTemplate = found->face;
  // Words that are no keyword here are taken as the condition of a new rule. "chain" and "secret"
  // mark the last rule so far, so they have to follow the rule they belong to.
  while (words >> word) {
    if (word == "voice")
      words >> element->VoicePitch;
    else if (word == "magnetic")
      element->Magnetic = true;
    else if (word == "radioactive")
      element->IsRadioactive = true;
    else if (word == "corrosive")
      element->isCorrosive = true;
    else if (word == "wet")
      element->Wet = true;
    else if (word == "heavy")
      words >> element->SuperHeavyness;
    else if (word == "bounce")
      words >> element->Restitution;
    else if (word == "sticky")
      words >> element->StickyStrength >> element->StickyLifeTime;
    else if (word == "chain" || word == "secret")
      (word == "chain" ? element->evos.back().ChainEvo : element->evos.back().Secret) = true;
    else
      element->evos.push_back(ReadEvo(word, words));
  }
  // Growth comes after the head, so its texture wins if both parts have one.
  AddPart(*element, *body, head);
  AddPart(*element, *body, growth);
  return element;
}

const std::vector<Ref<BlobDescription>>& ElementList::All() {
  if (all_.empty())
    for (const ElementLine& line : m_Elements) all_.push_back(Mix(line.text));
  return all_;
}

// Compares symbols one by one in the order of the lines, so the first of two equal symbols is
// found.
Ref<BlobDescription> ElementList::Find(const std::string& symbol) {
  for (const Ref<BlobDescription>& element : All())
    if (element->Name() == symbol) return element;
  return {};
}

}  // namespace Periodo
