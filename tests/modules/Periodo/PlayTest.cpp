// The laboratory as a child plays it.
#include "tests/modules/ToyTest.h"

namespace {

struct Laboratory : ToyTest {
  Laboratory() : ToyTest("Periodo") {}
  const std::string kToLab = "wait 2\ntap Play\nwait 1.5\n";
};

TEST_F(Laboratory, FireMakesANewElementThatIsThereAtTheNextVisit) {
  Visit(kToLab +
        "tap Burner\npress 0.944,0.3\nmove 0.944,0.65 0.3\nlift\nwait 5\ntap Home\nexpect 6 selected icon");
  Visit(kToLab + "tap Home\nexpect 6 selected icon");
  std::string saved = Kept("PersistentData.xml");
  EXPECT_NE(saved.find("<LastUsedElement>He<"), saved.npos) << saved;
  EXPECT_NE(saved.find("<int>2<"), saved.npos) << saved;
}

TEST_F(Laboratory, AnElementFromTheTableComesAlong) {
  const std::string kToTable = "press 0.9,0.85\nwait 0.05\nlift\nwait 4.5\n";
  // The flame on helium's cell leads to the burner.
  Visit(kToLab + kToTable +
        "tap 0.965,0.9\nwait 2\npress 0.944,0.3\nmove 0.944,0.65 0.3\nlift\nwait 5\ntap Home");
  EXPECT_NE(Kept("PersistentData.xml").find("<LastUsedElement>He<"), std::string::npos);
  // A drag moves the table and picks nothing; a tap picks hydrogen.
  const std::string kPinch = "press 0.3,0.5\npress 2 0.6,0.5\nmove 0.1,0.5 0.3\nlift 2\nlift\n";
  Visit(kToLab + kToTable + "press 0.06,0.9\nmove 0.3,0.9 0.3\nlift\n" + kPinch +
        "tap Back\nwait 2\ntap Home");
  EXPECT_NE(Kept("PersistentData.xml").find("<LastUsedElement>He<"), std::string::npos);
  Visit(kToLab + kToTable + "tap 0.06,0.9\nwait 0.5\ntap Back\nwait 2\ntap Home");
  EXPECT_NE(Kept("PersistentData.xml").find("<LastUsedElement>H<"), std::string::npos);
}

TEST_F(Laboratory, CanBeLeftAtAnyMoment) {
  const std::string home =
      "expect 6 selected icon\nwait 2\ntap Icon-Periodo\nwait 1\ntap 0.6,0.8\nexpect 4 Navigate to "
      "Periodo\n" +
      kToLab;
  Visit(kToLab + "press 0.5,0.35\nmove 0.2,0.7 0.2\nkey back\nwait 0.3\nlift\n" +
        home +  // with the blob in the hand
        "tap Mixer\nwait 0.5\npress 0.5,0.85\nmove 0.5,0.6 0.3\nlift\ntap Home\n" +
        home +                                          // while something is poured
        "tap 0.08,0.52\nwait 0.1\ntap Home\n" + home +  // while a toy flies
        "press 0.9,0.85\nwait 0.05\nlift\nwait 2.5\ntap 0.06,0.9\nkey back\n" + home +  // from the table
        "tap Freezer\nwait 0.2\nkey back\nexpect 6 selected icon");
}

}  // namespace
