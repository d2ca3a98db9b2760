// Figures of every toy: each is opened from the menu, in an app of its own, and touched at random for a
// minute.
//
//   build/bin/toy_figures               # all of them
//   build/bin/toy_figures Hushwick      # this one
//   build/bin/toy_figures menu          # the start, and a walk along its row
//
// Nothing is drawn but two pictures at the beginning. Whoever finds the way home is sent back. Their sound is
// that of the toy alone, the menu's that from the first moment on; with KEEP_SOUND=FOLDER it is kept there.
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cctype>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <vector>

#include "app/types/TheApp.h"
#include "bench/toys/SoundFigures.h"
#include "engine/audio/AudioOutput.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/Frame.h"

using namespace engine;
namespace fs = std::filesystem;

namespace {

constexpr int kFramesToPicture = 1 + 4 * 60;

// Seconds, since the toy was asked for. A picture counts to the frame after it.
std::vector<double> frames;
std::atomic<bool> isAskedFor = false, isHeard = false;
bool isMenu = false;
SoundFigures sound;
Log::Handler next = nullptr;

// The main thread's own: what else the machine does hardly changes it.
double Now() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

void Hear(LogKind kind, const std::string& text, const Object* context) {
  if (text.starts_with("Navigate to ")) isAskedFor = isHeard = true;
  if (text.ends_with("NavigateToMenu")) isAskedFor = isMenu;
  if (text.starts_with("[MenuController] selected icon")) isHeard = isMenu;
  if (next) next(kind, text, context);
}

void EndFrame() {
  static double last = Now();
  const double now = Now();
  if (isAskedFor) frames.push_back(now - last);
  sound.EndFrame(isHeard);
  last = now;
}

void Start() {
  TheApp().start();
  next = Log::SetHandler(&Hear);
  Frame::Add(Phase::kPresent, &EndFrame);
}

// The name that each has in a link, and as a download.
std::vector<std::string> AllToys() {
  const std::string ending = "-scenes";
  std::vector<std::string> toys;
  for (const auto& file :
       fs::directory_iterator(fs::read_symlink("/proc/self/exe").parent_path() / "../content"))
    if (std::string name = file.path().filename(); name.ends_with(ending))
      toys.push_back(name.substr(0, name.size() - ending.size()));
  return toys;
}

std::string Capital(std::string toy) {
  toy[0] = static_cast<char>(std::toupper(toy[0]));
  return toy;
}

// Every preview is looked at once.
std::string MenuScript() {
  std::string script = "expect 12 [TreasureReveal] ChestIdleWaitingForInput\nwait 2\ntap 0.5,0.5\nwait 6\n";
  for (const std::string& toy : AllToys())
    script += "show Icon-" + Capital(toy) + "\ntap Icon-" + Capital(toy) + "\nwait 3\n";
  return script + "quit\n";
}

std::string ToyScript() {
  std::string script =
      "expect 12 [TreasureReveal] ChestIdleWaitingForInput\ntap 0.5,0.5\nexpect 12 selected icon\nwait 2.5\n"
      "tap 0.6,0.8\nexpect 6 Navigate to\nwait 4\nshot first.png\nwait 0.01\nshot again.png\n";
  for (int part = 1; part <= 12; ++part)
    script += "random " + std::to_string(part) + " 5\ntry tap PlayButton\n";
  return script + "quit\n";
}

void Print(const std::string& toy, const std::string& heard) {
  if (frames.size() < kFramesToPicture + 100) return;
  const auto play = frames.begin() + kFramesToPicture + 2;
  // Drawing the picture again takes what any picture takes.
  double opened = -play[-1];
  for (auto frame = frames.begin(); frame != play - 1; ++frame) opened += *frame;
  std::sort(play, frames.end());
  const auto count = frames.end() - play;
  rusage usage;
  getrusage(RUSAGE_SELF, &usage);
  std::fprintf(stderr, "| %s | %.1f s | %.2f ms | %.1f ms | %ld MB | %s |\n", Capital(toy).c_str(), opened,
               play[count / 2] * 1000, play[count * 99 / 100] * 1000, usage.ru_maxrss / 1024, heard.c_str());
}

int PlayToy(const std::string& toy, const std::string& folder) {
  fs::current_path(folder);
  isMenu = isHeard = toy == "menu";
  std::ofstream("toy.play") << (isMenu ? MenuScript() : ToyScript());
  const char* keep = std::getenv("KEEP_SOUND");
  const std::string file = keep ? std::string(keep) + "/" + toy + ".wav" : "toy.wav";
  std::vector<std::string> words{
      "toy_figures", "--headless",
      "--size",      "1280x720",
      "--data",      "data",
      "--set",       "seed=1",
      "--set",       isMenu ? "start=title" : "link=vornalet://open?navigateto=menu/" + toy,
      "--set",       "sound=" + file,
      "--play",      "toy.play"};
  if (!std::freopen("log", "w", stdout)) return 1;
  App app = TheApp();
  app.start = &Start;
  const int result = Play(words, app);
  StopAudio();  // which ends the file
  Print(toy, sound.Read(file));
  return result;
}

}  // namespace

int main(int argc, char** argv) {
  std::vector<std::string> toys, known = AllToys();
  for (int i = 1; i < argc; ++i) toys.push_back(ToLower(argv[i]));
  known.push_back("menu");
  if (toys.empty()) toys = known;
  std::sort(toys.begin(), toys.end());
  for (const std::string& toy : toys)
    if (!std::count(known.begin(), known.end(), toy))
      return std::fprintf(stderr, "There is no toy %s, only %s.\n", toy.c_str(), Join(known, ", ").c_str()),
             2;
  std::fprintf(stderr,
               "| toy | opened in | a frame | one of a hundred | memory | loudness | peak | below 450 Hz | "
               "longest heard "
               "loop |\n|---|---|---|---|---|---|---|---|---|\n");
  bool good = true;
  for (const std::string& toy : toys) {
    std::string folder = (fs::temp_directory_path() / "toy-XXXXXX").string();
    if (!mkdtemp(folder.data())) return 1;
    const pid_t child = fork();
    if (child == 0) std::exit(PlayToy(toy, folder));
    int status = 0;
    waitpid(child, &status, 0);
    good = good && status == 0;
    fs::remove_all(folder);
  }
  return good ? 0 : 1;
}
