/*
 * Reads jelly kinds and mixtures from content and answers what a jelly looks like, what grows on
 * it and what a mixture turns into. Field visitors and the text readers fill the blueprints and
 * merge cases; OnLoaded then builds a table by type, which the blueprint look-ups need. That table
 * points into m_Blueprints, so after a change to that vector OnLoaded has to run again.
 */
#include "modules/Jiggum/jellies/JellyHub.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"

using namespace engine;

namespace Jiggum {

void Blade::ReadText(std::string_view text) {
  std::istringstream numbers{std::string(text)};
  if (!(numbers >> x >> height >> lean)) throw std::invalid_argument("a blade needs place, height and lean");
}

void JellyBlueprint::Fields(FieldVisitor& f) {
  f("Type", Type), f("Behaviour", Behaviour), f("BaseColor", BaseColor), f("TextureIndex", TextureIndex);
  f("RenderType", RenderType), f("Topgrowth", Topgrowth);
}

// --- What mixtures become

void JellyMergeCase::Fields(FieldVisitor& f) { f("Recipe", Recipe), f("Results", Results); }

// An unknown word gives the zero value and no error; ReadText does the complaining.
template <class E>
static E Find(const std::string& word) {
  for (const EnumName& name : NamesOf<E>())
    if (name.name == word) return static_cast<E>(name.value);
  return E{};
}

// "Grass Water -> Tree1 Flower" gives two recipe kinds and two results. Things are allowed only
// after the arrow, and a word that names both a jelly and a thing counts as the jelly.
void JellyMergeCase::ReadText(std::string_view text) {
  std::istringstream words{std::string(text)};
  std::string word;
  bool isResult = false;
  while (words >> word) {
    const JellyType jelly = Find<JellyType>(word);
    const JObjectType object = Find<JObjectType>(word);
    if (word == "->")
      isResult = true;
    else if (jelly == JellyType::None && (!isResult || object == JObjectType::None))
      throw std::invalid_argument("no " + std::string(isResult ? "jelly or thing" : "jelly") + " is called " +
                                  word);
    else if (!isResult)
      Recipe.push_back(jelly);
    else
      Results.push_back(jelly != JellyType::None ? Item(jelly) : Item(object));
  }
  // A case read from text so has at least one result, which the draw and the look at Results[0]
  // below rely on.
  if (Recipe.empty() || Results.empty())
    throw std::invalid_argument("a mixture looks so: Red Bouncy -> SuperBounce");
}

// Each kind as often as the recipe has it, in whatever order.
bool JellyMergeCase::Fits(CompoundType compoundType) const {
  // The sizes are compared first because is_permutation with three iterators reads as many recipe
  // entries as there are kinds.
  std::vector<JellyType> kinds;
  for (int i = 0; i < compoundType.FilledCount(); ++i) kinds.push_back(compoundType[i]);
  return kinds.size() == Recipe.size() && std::is_permutation(kinds.begin(), kinds.end(), Recipe.begin());
}

// --- All of them

const JellyHub& JellyHub::Get() {
  static Ref<JellyHub> hub;
  if (!hub) hub = Resources::Load<JellyHub>("Jiggum/JellyHub");
  return *hub;
}

void JellyHub::Fields(FieldVisitor& f) { f("m_Blueprints", m_Blueprints), f("m_MergeCases", m_MergeCases); }

void JellyHub::OnLoaded() {
  // Emptied first, so that loading again neither keeps old pointers nor reports false duplicates.
  typeToBlueprint_ = {};
  for (const JellyBlueprint& blueprint : m_Blueprints) {
    // at() throws std::out_of_range for a type that has no place among the 16.
    const JellyBlueprint*& place = typeToBlueprint_.at(static_cast<size_t>(blueprint.Type));
    // Only logged: the later blueprint replaces the earlier one.
    if (place) Log::Error("[Jiggum] Two blueprints are of the type " + NameOf(blueprint.Type));
    place = &blueprint;
  }
}

const JellyBlueprint* JellyHub::BlueprintForType(JellyType type) const {
  return typeToBlueprint_[static_cast<size_t>(type) % typeToBlueprint_.size()];
}

JellyRenderType JellyHub::RenderTypeOf(CompoundType compoundType) const {
  const JellyBlueprint* blueprint = BlueprintForType(compoundType[0]);
  return compoundType.FilledCount() > 1 || !blueprint ? JellyRenderType::MULTI : blueprint->RenderType;
}

const JellyBlueprint* JellyHub::GetValidTopGrowth(int connections, CompoundType compoundType) const {
  if (connections & Up) return nullptr;
  // The first kind with blades wins, in the order in which the mixture holds its kinds.
  for (int i = 0; i < compoundType.FilledCount(); ++i)
    if (const JellyBlueprint* blueprint = BlueprintForType(compoundType[i]);
        blueprint && !blueprint->Topgrowth.empty())
      return blueprint;
  return nullptr;
}

Item JellyHub::MergeResultFromCompoundType(CompoundType compoundType) const {
  // The first case that fits decides, so the order in content matters when two recipes have the
  // same kinds.
  for (const JellyMergeCase& merge : m_MergeCases)
    if (merge.Fits(compoundType))
      return merge.Results[static_cast<size_t>(Random::Range(0, static_cast<int>(merge.Results.size())))];
  return {};
}

bool JellyHub::IsJellyTypeMergeResult(JellyType type) const {
  return std::any_of(m_MergeCases.begin(), m_MergeCases.end(),
                     [&](const JellyMergeCase& merge) { return merge.Results[0] == Item(type); });
}

}  // namespace Jiggum
