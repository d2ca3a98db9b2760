/*
 * Tests how content is chosen by build variant and how an object is hidden by a mask. A selector
 * holds a list of contents, each marked with its variant, and returns the one that fits both the
 * current variant and the wanted type. The others can be blanked out and put back later. The mask
 * is judged when its object becomes active.
 */
#include "modules/Greenvat/spare/AppContentSelector.h"
#include "tests/engine/scene/SetField.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace Greenvat;
using enum AppContentSelectorEnum;

TEST(Variants, EachBuildHasItsOwn) {
  const Ref<SceneObject> object = SceneObject::Create("Selector");
  const Ref<AppContentSelector> selector = object->Add<AppContentSelector>();
  EXPECT_FALSE(selector->content<AppContent>());
  for (AppContentSelectorEnum variant : {VORNA_PLANTS, VORNA_PLANTS_UPDATE, VORNA_PLANTS_HALLOWEEN}) {
    selector->contents.push_back(object->Add<AppContent>());
    selector->contents.back()->contentType = variant;
  }
  const AppContentSelector::Contents all = selector->contents;
  EXPECT_EQ(selector->content<AppContent>(), all[1]);
  EXPECT_FALSE(selector->content<GlobalAppContent>());
  // The blanked places stay in the list as null, so positions do not shift. The returned list is
  // what RestoreContent needs to fill them again.
  const AppContentSelector::Contents others = selector->NullifyContent(VORNA_PLANTS_UPDATE);
  EXPECT_EQ(selector->contents, (AppContentSelector::Contents{nullptr, all[1], nullptr}));
  selector->RestoreContent(others);
  EXPECT_EQ(selector->contents, all);
  // Symbols are separated by semicolons, and a text that names no variant leads to
  // VORNA_PLANTS_UPDATE.
  for (const auto& [symbols, variant] : {std::pair{"A;VORNA_PLANTS", VORNA_PLANTS},
                                         {"VORNA_PLANTS_HALLOWEEN", VORNA_PLANTS_HALLOWEEN},
                                         {"A", VORNA_PLANTS_UPDATE}})
    EXPECT_EQ(AppContentSelector::DefineSymbolsToAppContentType(symbols), variant) << symbols;
}

TEST(Variants, AMaskSaysWhoIsThere) {
  // In binary the masks are 011 and 101: they share the lowest bit, so the other two decide.
  for (const auto& [mask, isThere] : {std::pair{3, false}, {5, true}}) {
    const Ref<SceneObject> object = SceneObject::Create("Pumpkin");
    // Kept inactive until the mask is set, or the component would decide with its default.
    object->SetActive(false);
    SetField(*object->Add<AppContentSelectorGODisabler>(), "contentWhenEnabled", mask);
    object->SetActive(true);
    EXPECT_EQ(object->IsActive(), isThere) << mask;
  }
}
