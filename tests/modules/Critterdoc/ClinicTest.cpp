// The animal clinic as a child plays it.
#include <vector>

#include "engine/core/Math.h"
#include "tests/modules/ToyTest.h"

struct Clinic : ToyTest {
  Clinic() : ToyTest("Critterdoc") {}
  void Run(const std::string& script) { Visit(kToWaitingRoom + script); }
  static std::string Put(const std::string& what, const std::string& to) {
    return "press " + what + "\nmove " + to + " 0.4\nlift\nwait 0.9\n";
  }
  static inline const std::string kToWaitingRoom = "wait 3\ntap Play\nwait 6\n";
  static inline const std::string kToRabbit =
      "press 0.9,0.9\nmove 0.1,0.9 0.5\nlift\nwait 1.5\ntap Kanin\nwait 5\n";
};

TEST_F(Clinic, ARabbitIsHealedFedAndStaysWellForThisVisit) {
  Run(kToRabbit + Put("Plaster1", "0.1,0.3") + "dump missed.txt\n" + Put("Plaster1", "Tear1") +
      Put("Plaster2", "Tear2") + Put("Plaster3", "Tear3") + "wait 7\n" +
      "press Apple\nmove Mouths 0.4\nwait 2.5\nlift\n" +
      "press Cookie\nmove Mouths 0.4\nwait 2.5\nlift\npress Cheese\nmove Mouths 0.4\nwait 2.5\nlift\nwait "
      "6\ndump fed.txt\n" +
      "tap Home\nexpect 6 selected icon\nwait 2\npress 0.8,0.1\nmove 0.3,0.1 0.5\nlift\nwait 1.5\ntap "
      "Icon-Critterdoc\n" +
      "wait 1.5\ntap 0.6,0.8\nexpect 5 Navigate to Critterdoc\n" + kToWaitingRoom + "dump again.txt\nquit\n");
  EXPECT_TRUE(Shows("missed.txt", "Plaster1 at -1.60,-4.10"))
      << "a tool that is dropped elsewhere lies where it lay";
  EXPECT_TRUE(Shows("fed.txt", "KaninRoom"));
  EXPECT_TRUE(Shows("fed.txt", "Ailment (off)"));
  EXPECT_TRUE(Shows("again.txt", "KaninRoom"));
  EXPECT_FALSE(Shows("again.txt", "Ailment (off)")) << "a new visit has new patients";
}

TEST_F(Clinic, LeavingWithAToolInHandLeavesNothingBehind) {
  Run(kToRabbit +
      "press Plaster1\nmove 0.5,0.5 0.3\nkey back\nexpect 6 selected icon\nwait 1\nlift\ndump "
      "menu.txt\nquit\n");
  EXPECT_FALSE(Shows("menu.txt", "Plaster"));
  EXPECT_FALSE(Shows("menu.txt", "Game_Controller"));
}

// --- Everybody

static std::string At(float x, float y) {
  return std::to_string((x + 2.8125f) / 5.625f) + "," + std::to_string((y + 5) / 10);
}

// To and fro over places of the head, with the finger so far from the tool's tip.
static std::string Rub(const std::vector<engine::Vector2>& places, engine::Vector2 tip) {
  std::string script;
  for (engine::Vector2 place : places) {
    engine::Vector2 finger = place + engine::Vector2(0, -0.55f) - tip;
    for (int i = 0; i < 4; ++i)
      script += "move " + At(finger.x - 0.45f, finger.y) + " 0.2\nmove " + At(finger.x + 0.45f, finger.y) +
                " 0.2\n";
  }
  return script + "lift\nwait 2.5\n";
}
static std::string Drip(const std::vector<engine::Vector2>& places) {
  std::string script = "press Dropper\n";
  for (engine::Vector2 place : places) script += "move " + At(place.x, place.y + 1.35f) + " 0.3\nwait 1.6\n";
  return script + "lift\nwait 2.5\n";
}
static std::string Each(const std::string& tool, int count, const std::string& to) {
  std::string script;
  for (int i = 1; i <= count; ++i) {
    std::string one = tool + std::to_string(i);
    script += to.empty() ? "tap " + one + "\nwait 0.3\n"
                         : "press " + one + "\nmove " + to + " 0.3\nwait 0.2\nlift\nwait 0.4\n";
  }
  return script;
}

TEST_F(Clinic, WhenEverybodyIsWellNightFallsUntilTheAlarmClockRings) {
  const std::string next =
      "press 0.9,0.85\nmove 0.1,0.85 0.4\nwait 0.3\nlift\npress 0.8,0.85\nmove 0.533,0.85 0.3\nwait "
      "0.3\nlift\nwait 0.3\n";
  const std::vector<std::pair<std::string, std::string>> treatments = {
      {"Cat", "press Swab\n" + Rub({{-1.15f, 0.75f}, {1.2f, 0.9f}, {0.55f, 2.2f}}, {0, 0.8f}) +
                  Drip({{-0.75f, 2.1f}}) + Put("Plaster1", "Scar")},
      {"Kanin", Put("Plaster1", "Tear1") + Put("Plaster2", "Tear2") + Put("Plaster3", "Tear3")},
      {"Grodilainen",
       "press Cream\n" + Rub({{-1.3f, 1.1f}, {1.35f, 1.3f}, {0, 1.75f}, {-0.9f, 0.45f}, {0.95f, 0.5f}}, {})},
      {"Mus", Each("Bubble", 7, "")},
      {"Dog", Each("Flea", 6, "Jar")},
      {"Leguan", Each("Fly", 5, "Mouths")},
      {"Marsvin", "press Toothbrush\n" +
                      Rub({{-0.75f, 0.45f}, {-0.2f, 0.2f}, {0.3f, 0.5f}, {0.8f, 0.25f}}, {-0.2f, 0.85f})},
      {"Spider", Drip({{-1.2f, 2.1f}, {-0.45f, 2.42f}, {0.45f, 2.42f}, {1.2f, 2.1f}})},
      {"Kanarie", Put("IceBag", "Bump") + "wait 2\n" + Put("Plaster3", "Scar")},
      {"Duva", Put("Bone1", "Crack1") + Put("Bone2", "Crack2") + Put("Bone3", "Crack3") +
                   "wait 2\npress Roll\n" + Rub({{-1.25f, -0.55f}, {1.25f, -0.6f}, {0.1f, -1.2f}}, {})},
      {"Snigel", Each("Worm", 5, "Pot")},
      {"Snakey", Each("Egg", 4, "")},
      {"Undulat", Each("Gum", 5, "Bin")},
      {"Turtle", "press 0.5,0.75\nmove 0.85,0.6 0.3\nmove 0.85,0.4 0.2\nmove 0.5,0.2 0.3\nlift\n"},
      {"Worm",
       "press 0.5,0.1\nmove 0.5,0.3 0.3\nlift\nwait 0.2\npress 0.5,0.75\nmove 0.5,0.5 0.3\nlift\nwait "
       "0.2\npress 0.5,0.1\nmove 0.5,0.3 0.3\nlift\n"}};
  std::string script;
  for (const auto& [animal, treatment] : treatments) {
    script += (script.empty() ? "" : next) + "tap " + animal + "\nwait 4.5\n" + treatment + "wait 8\n";
    for (const char* food : {"Apple", "Cookie", "Cheese"})
      script += std::string("press ") + food + "\nmove Mouths 0.3\nwait 2.5\nlift\n";
    script += "wait 8\n";
  }
  Run(script + "wait 14\ndump night.txt\ntap PanelRestart\nwait 6\ndump morning.txt\nquit\n");
  EXPECT_TRUE(Shows("night.txt", "Ailment (off)"));
  EXPECT_FALSE(Shows("night.txt", "Panel (off)"));
  EXPECT_FALSE(Shows("morning.txt", "Ailment (off)")) << "new patients";
}
