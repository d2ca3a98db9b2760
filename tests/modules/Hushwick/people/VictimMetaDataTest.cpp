// Who comes into a room.
#include <set>

#include "modules/Hushwick/people/VictimMetaData.h"
#include "tests/engine/scene/WorldTest.h"

using Hushwick::VictimMetaData;

struct VictimMetaDataTest : WorldTest {};

TEST_F(VictimMetaDataTest, WhoMayNotComeIsReplacedByAnybodyWhoMay) {
  auto data = engine::MakeAsset<VictimMetaData>();
  struct Case {
    const char *wanted, *notThis;
    bool lowMemory;
    std::set<std::string> who;
  };
  // With little memory the twins are left out even when they are wanted, in addition to the one
  // who may not come.
  for (const Case& c : {Case{"boy", "", false, {"boy"}}, Case{"twins", "", false, {"twins"}},
                        Case{"", "", false, {"boy", "oldman", "teenager", "twins", "woman"}},
                        Case{"boy", "boy", false, {"oldman", "teenager", "twins", "woman"}},
                        Case{"twins", "woman", true, {"boy", "oldman", "teenager"}}}) {
    std::set<std::string> came;
    // Two hundred draws make it all but impossible to miss one of five equally likely names, so
    // the sets can be compared exactly.
    for (int i = 0; i < 200; ++i) came.insert(data->Choose(c.wanted, c.notThis, c.lowMemory));
    EXPECT_EQ(came, c.who) << c.wanted << " not " << c.notThis;
  }
  data->victimNames = {"boy"};
  // The one name left is forbidden, so nobody comes.
  EXPECT_EQ(data->Choose("", "boy", false), "");
}
