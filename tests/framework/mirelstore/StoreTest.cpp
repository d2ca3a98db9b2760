// The gate's arithmetic, and the order in which flows of screens run.
#include "framework/mirelstore/CoordinatorRunner.h"
#include "framework/mirelstore/ParentalLockView.h"
#include "tests/engine/scene/SetField.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace MirelStore;

namespace {

struct StoreTest : WorldTest {};
using Status = ParentalLockView::Status;

TEST_F(StoreTest, OnlyTheYearDecides) {
  Ref<ParentalLockView> view = SceneObject::Create("gate")->Add<ParentalLockView>();
  struct Case {
    // The failure message prints the first three, so a case needs at least three digits.
    std::vector<int> digits;
    Status expected;
  };
  // Seen from 2026, 2008 makes 18 and passes, 2009 makes 17 and fails. At the other end 1896 makes
  // 130 and passes, 1895 makes 131. 2999 is still to come, and three digits are no year yet.
  for (const Case& c : {Case{{2, 0, 0, 8}, Status::Pass},
                        {{2, 0, 0, 9}, Status::Fail},
                        {{1, 8, 9, 6}, Status::Pass},
                        {{1, 8, 9, 5}, Status::Fail},
                        {{2, 9, 9, 9}, Status::Fail},
                        {{1, 9, 8}, Status::Unknown}})
    EXPECT_EQ(view->Judge(c.digits, 2026), c.expected) << c.digits[0] << c.digits[1] << c.digits[2];
  // A greatest age of 10 lies below the 18 that passed above, so even 1980, which makes 46, is
  // neither passed nor failed.
  SetField(*view, "m_MaxAge", 10);
  EXPECT_EQ(view->Judge({1, 9, 8, 0}, 2026), Status::Unknown)
      << "nobody passes a gate that is set up wrongly";
}

// The letter is added at the end, so the string shows the order in which flows finish. It must
// outlive the routine.
Routine Work(std::string* done, char name, int frames) {
  for (int i = 0; i < frames; ++i) co_await NextFrame();
  *done += name;
}
// Waits a frame first, so that the exception comes out of a flow that is already running.
Routine Fail() {
  co_await NextFrame();
  throw std::runtime_error("a flow that fails");
}

TEST_F(StoreTest, OneFlowRunsAndOneWaits) {
  Ref<CoordinatorRunner> runner = SceneObject::Create("runner")->Add<CoordinatorRunner>();
  std::string done;
  runner->OnStartedRunning.Add([&] { done += '<'; });
  runner->OnStoppedRunning.Add([&] { done += '>'; });
  runner->Initialize(nullptr);
  // The first runs, the second takes the one waiting place, and none is left for the third. The
  // runner doesn't stop between a and b, hence a single pair of brackets.
  runner->RunNext(Work(&done, 'a', 3));
  runner->RunNext(Work(&done, 'b', 2));
  runner->RunNext(Work(&done, 'c', 1));  // refused
  EXPECT_TRUE(runner->IsBusy());
  Frames(12);
  EXPECT_EQ(done, "<ab>");
  EXPECT_FALSE(runner->IsBusyOrOpen());

  runner->RunNext(Fail());
  // Asked for while the failing flow is under way: its '!' comes before the '>' of that same run.
  runner->CloseIfNotBusy([&] { done += '!'; });
  Frames(6);
  runner->RunNext(Work(&done, 'd', 1));
  Frames(6);
  EXPECT_EQ(done, "<ab><!><d>") << "a flow that fails doesn't keep the next ones from running";
}

}  // namespace
