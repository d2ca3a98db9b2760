// How long the kitchen's frames take without drawing: while a roll with rice and three fillings is cut, and
// then with sixty foods, cut and stacked, at the board and on its tray.
//
//   build/bin/rollmira_figures
#include <ctime>
#include <filesystem>
#include <fstream>

#include "app/types/TheApp.h"
#include "engine/scene/Frame.h"
#include "modules/Rollmira/cutting/SlicingTool.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"

using namespace engine;
using namespace Rollmira;

namespace {

// Plays from the first chest to the cutting board. The two upward strokes near the end are the
// cuts that EndFrame waits for, and the wait of 10 after them gives time to measure the full
// kitchen. A changed number of cuts has to be matched there.
constexpr const char* kScript = R"(
expect 12 [TreasureReveal] ChestIdleWaitingForInput
tap 0.5,0.5
expect 12 selected icon
wait 2.5
tap 0.6,0.8
expect 6 Navigate to
wait 4
tap Right
wait 1.2
tap BoxSALMON
wait 0.5
tap BoxTUNA
wait 0.5
tap BoxSHRIMP
wait 0.5
tap BoxTUNA
wait 0.8
tap Right
wait 1
tap ToMat
wait 1.5
press Sheets
move 0.5,0.55 0.4
lift
wait 1.2
tap RiceButton
wait 1.5
repeat 3
tap 0.19,0.12
wait 1
end
press 0.5,0.87
move 0.5,0.35 0.5
lift
wait 2.5
tap Back
wait 1.5
tap ToBoard
wait 1.5
tap 0.2,0.12
wait 1.5
press 0.45,0.93
move 0.45,0.45 0.25
lift
wait 1
press 0.34,0.93
move 0.34,0.45 0.25
lift
wait 1
wait 10
quit
)";
constexpr size_t kFoods = 60;

// A time lands in cuts if the number of foods rose in that frame, and in full if the kitchen was
// crowded.
std::vector<double> cuts, full;  // milliseconds

// The main thread's own: what else the machine does hardly changes it.
double Now() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) * 1000 + static_cast<double>(now.tv_nsec) * 1e-6;
}

// Needs a food with a DisplayMesh and one food in the scene, which the script has provided by its
// second cut.
void FillKitchen(FoodManager& foods) {
  const std::vector<FoodManager::Instance>& all = foods.FoodInstances();
  const Ref<FoodBlueprint> kind =  // not the roll
      (*std::find_if(all.begin(), all.end(), [](const auto& food) {
        return food->blueprint->DisplayMesh;
      }))->blueprint;
  const Vector3 middle = foods.sceneFoods.front()->Owner().Position();
  // The count is asked anew each round, because slicing adds foods beside the one just created.
  while (foods.GetFoodCount() < kFoods) {
    const Ref<Food> food = foods.CreateFood(foods.CreateFoodInstance(kind, true));
    // The count serves as an angle in radians: steps of 0.7, about 40 degrees, spread the foods on
    // a circle of radius 0.5 around the first food.
    const float place = static_cast<float>(foods.GetFoodCount()) * 0.7f;
    food->Owner().SetPosition(middle + Vector3(std::sin(place), std::cos(place), 0) * 0.5f);
    TheGame()
        .toolManager->Get<SlicingTool>(ToolType::Slicer)
        ->SliceFood(food->foodInstance, food->RendererBounds().center, {0, 1, 0});
  }
}

// Runs once a frame, so the time since its last call is what a frame took. The clock is read again
// at the end to keep its own work, above all FillKitchen, out of the next frame's time.
void EndFrame() {
  static double last = Now();
  static size_t before = 0;
  const double now = Now();
  if (Game::Instance() && TheGame().foodManager && TheGame().stationManager->IsAt(StationType::Cutting)) {
    FoodManager& foods = *TheGame().foodManager;
    // From 50 foods on a frame counts as full, which leaves room for a few that go away. Below
    // that a rise is a cut, except from 0, when foods first appear.
    const size_t count = foods.GetFoodCount();
    if (count >= kFoods - 10)
      full.push_back(now - last);
    else if (before > 0 && count > before)
      cuts.push_back(now - last);
    if (cuts.size() == 2 && count < kFoods - 10) FillKitchen(foods);
    // Keeps the count from before FillKitchen. The jump to 60 isn't taken for a cut, since the
    // next frame is already in the first branch.
    before = count;
  }
  last = Now();
}

void Start() {
  // The app's own start comes first; the measuring is added on top of it.
  TheApp().start();
  Frame::Add(Phase::kPresent, &EndFrame);
}

}  // namespace

int main() {
  std::string folder = (std::filesystem::temp_directory_path() / "kitchen-XXXXXX").string();
  // mkdtemp writes the real name over the X's in place. The data, the script and the log have
  // relative paths, so they land in this folder and go with it at the end.
  if (!mkdtemp(folder.data())) return 1;
  std::filesystem::current_path(folder);
  // The stream is a temporary and closes at the end of this statement, so the script is complete
  // before Play reads it.
  std::ofstream("kitchen.play") << kScript;
  std::vector<std::string> words{"rollmira_figures",
                                 "--headless",
                                 "--size",
                                 "1280x720",
                                 "--data",
                                 "data",
                                 "--set",
                                 "seed=1",
                                 "--set",
                                 "link=vornalet://open?navigateto=menu/rollmira",
                                 "--play",
                                 "kitchen.play"};
  // What the app prints goes into the log, and the figures go to stderr, apart from it.
  if (!std::freopen("log", "w", stdout)) return 1;
  App app = TheApp();
  app.start = &Start;
  const int result = Play(words, app);
  // Sorted for the median and the 99th percentile: of 600 frames, the ones at 300 and 594. The
  // cuts stay in the order they were made.
  std::sort(full.begin(), full.end());
  for (const double cut : cuts) std::fprintf(stderr, "a cut: %.2f ms\n", cut);
  if (!full.empty())
    std::fprintf(stderr, "a frame with %zu foods: %.2f ms, one of a hundred %.2f ms\n", kFoods,
                 full[full.size() / 2], full[full.size() * 99 / 100]);
  std::filesystem::remove_all(folder);
  return result;
}
