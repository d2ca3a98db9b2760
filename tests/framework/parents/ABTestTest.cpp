// Which cohort a device is in, and for how long.
#include "engine/device/Preferences.h"
#include "framework/base/values/JsonConvert.h"
#include "framework/parents/flows/requests/ABTestManager.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace MirelStore;

namespace {

struct ABTestTest : WorldTest {
  ABTestTest() {
    // Preferences outlive the managers, so a cohort or an answer kept by one test would decide the
    // next.
    for (const char* key : {"CachedConfig", "Order/Cohort", "Order/Roll"})
      Preferences::Delete(std::string("ABTestList/") + key);
  }
  // Each weight is one digit: "91" gives A nine parts and B one. B's value reads as a number, A's
  // does not, which tells the two apart.
  static ABTestListConfiguration Answer(const char* weights, bool enabled = true) {
    int a = weights[0] - '0', b = weights[1] - '0';
    ABTestConfiguration test;
    test.Name = "Order";
    test.IsEnabled = enabled;
    test.A = {a, "plain"};
    test.B = {b, "7"};
    return {{test}};
  }
  // A new manager has nothing but the Preferences to go by, as after a restart of the app.
  static ABTestManager Started() {
    ABTestManager tests;
    tests.Init({"Order", "Other"});
    return tests;
  }
};

TEST_F(ABTestTest, ADeviceStaysInItsCohort) {
  ABTestManager tests = Started();
  EXPECT_EQ(tests.Get("Order", 3), 3) << "nothing is known yet";
  // All the weight lies on B, so the outcome doesn't hang on chance.
  tests.Update(Answer("01"));
  EXPECT_EQ(tests.Get("Order", 3), 7);
  EXPECT_EQ(tests.Get("Order", true), true) << "a number is no yes or no";
  // Set by hand, since with equal weights either cohort could have been drawn.
  tests.Find("Order")->SetCohortId(CohortId::B);
  tests.Update(Answer("11"));
  EXPECT_EQ(tests.Find("Order")->AssignedCohortId(), CohortId::B) << "its place among the weights is kept";
  EXPECT_EQ(Started().Get("Order", 3), 7) << "without the internet the last answer holds";

  // A test that is switched off puts the device in no cohort, and A's value is handed out.
  tests.Update(Answer("91", false));
  EXPECT_EQ(tests.Find("Order")->AssignedCohortId(), CohortId::None);
  EXPECT_EQ(tests.Get("Order", std::string()), "plain");
}

TEST_F(ABTestTest, AnswersThatMakeNoSenseChangeNothing) {
  ABTestManager tests = Started();
  ABTestListConfiguration unknown = Answer("01");
  // This name isn't among those given to Init.
  unknown.Tests[0].Name = "Strange";
  tests.Update(unknown);
  EXPECT_FALSE(tests.Find("Strange"));
  // Without any weight there is no cohort to draw.
  tests.Update(Answer("00"));
  EXPECT_FALSE(tests.Find("Order"));

  // A stored answer that can't be read counts as none, so the caller's own value comes back.
  Preferences::SetString("ABTestList/CachedConfig", "{broken");
  EXPECT_EQ(Started().Get("Order", 3), 3);
}

}  // namespace
