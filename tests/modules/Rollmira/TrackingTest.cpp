/*
 * Walks through visits to stations and reads the parameters that the tracking has put together.
 * Everything goes through static calls that share one state, so the order counts: entering begins
 * a visit, the calls in between add to it, and leaving that same station turns the counts into
 * text.
 */
#include <gtest/gtest.h>

#include "modules/Rollmira/game/Tracking.h"

using namespace Rollmira;

// at() throws when the name is missing, so a parameter that was never written can't pass for an
// empty one.
static std::string Of(const std::string& name) { return Tracking::Parameters().at(name); }

TEST(TrackingTest, AVisitIsPutTogetherWhenItsOwnStationIsLeft) {
  Tracking::OnStationEnter(StationType::HotPlate);
  EXPECT_EQ(Tracking::Parameters().size(), 1u);
  // One level for each of the five steps. 0.37 and 0.3701 must be counted apart, so a border runs
  // right between them.
  for (float level : {0.f, 0.37f, 0.3701f, 0.87f, 1.f}) Tracking::TrackFryingLevel(level);
  Tracking::RegisterFoodTypeUsage(FoodType::TOFU_SHEETS);
  Tracking::RegisterFoodTypeUsage(FoodType::SQUID);  // nobody asks for it
  Tracking::RegisterPlateReaction(CharacterPlateReaction::Empty);
  Tracking::RegisterPlateReaction(CharacterPlateReaction::Happy);
  // The second value says that it was spicy, which is counted besides the dislike.
  Tracking::RegisterFoodReaction({CharacterFoodNormalReaction::Dislike, true});
  Tracking::RegisterAction(Tracking::PlayerActions::PlateRotation);
  Tracking::OnStationExit(StationType::HotPlate);
  EXPECT_EQ(Tracking::Parameters().size(), 76u);
  for (auto [name, value] : {std::pair("Station Name", "HotPlate"), std::pair("Frying Pan Level 1", "1"),
                             std::pair("Frying Pan Level 2", "1"), std::pair("Frying Pan Level 3", "1"),
                             std::pair("Frying Pan Level 4", "1"), std::pair("Frying Pan Level 5", "1"),
                             std::pair("Tofu Sheet", "1"), std::pair("Tuna", "0"), std::pair("Happy", "1"),
                             std::pair("Dislike", "1"), std::pair("Spicy", "1"), std::pair("Unsure", "0"),
                             std::pair("Rotate Plate", "Yes"), std::pair("Positioning", "No")})
    EXPECT_EQ(Of(name), value) << name;
  Tracking::OnStationEnter(StationType::Fridge);
  // The fridge was entered last, so leaving the hot plate must change nothing: there is still the
  // one parameter and not the 76 of a finished visit.
  Tracking::OnStationExit(StationType::HotPlate);
  EXPECT_EQ(Tracking::Parameters().size(), 1u) << "it was left before";
  Tracking::OnStationEnter(StationType::Fridge);
  Tracking::OnStationExit(StationType::Fridge);
  EXPECT_EQ(Of("Happy"), "0") << "each visit counts anew";
}
