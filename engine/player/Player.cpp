#include "engine/player/Player.h"

#include <SDL.h>
#include <malloc.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstdio>
#include <cstring>
#include <ctime>
#include <filesystem>
#include <optional>
#include <random>
#include <thread>

#include "engine/audio/AudioOutput.h"
#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/device/Quality.h"
#include "engine/device/SavedFile.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/net/WebRequest.h"
#include "engine/player/Options.h"
#include "engine/player/PlayScript.h"
#include "engine/player/WindowEvents.h"
#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "engine/render/Texture.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/video/VideoPlayer.h"

namespace engine {

namespace {

using SteadyClock = std::chrono::steady_clock;

constexpr int kMostFramesPerSecond = 60;  // much of play moves by the frame

constexpr int kLongestLoad = 600;  // frames that a play script waits for the first scene

bool realTime = true;  // frames last as long as they take; otherwise exactly 1/60 s
bool paced = true;     // waits for each frame's turn
SteadyClock::time_point lastFrame, nextFrame;

// Waits until it is time for the next frame, and says how long the last one took.
float Pace() {
  int rate = Time::TargetFrameRate();
  if (rate <= 0 || rate > kMostFramesPerSecond) rate = kMostFramesPerSecond;
  auto length = std::chrono::nanoseconds(1000000000 / rate);
  auto now = SteadyClock::now();
  if (now < nextFrame)
    std::this_thread::sleep_until(nextFrame);
  else if (now > nextFrame + length)
    nextFrame = now;  // it fell behind: don't hurry to catch up
  nextFrame += length;
  now = SteadyClock::now();
  float seconds = std::chrono::duration<float>(now - lastFrame).count();
  lastFrame = now;
  return seconds;
}

// A processor that draws has no time for smooth edges, nor for a picture of each frame; play keeps its pace. Where
// nobody has touched anything for a while and little moves, every third one is enough, and later every fourth.
void ChoosePicture() {
  constexpr int kRestAfter = 120, kLongRestAfter = 360;
  static int frames = 0, untouched = 0;  // since the last picture, and since the last finger
  const bool isSlow = realTime && Display::IsSlow();
  Display::SetSamples(isSlow ? 1 : std::max(1, Quality::Current().antiAliasing));
  if (!isSlow) return;
  untouched = Input::TouchCount() ? 0 : untouched + 1;
  const bool isResting = untouched > kRestAfter && Display::MovesLittle();
  const int framesBetween = !isResting ? 2 : untouched > kLongRestAfter ? 4 : 3;
  const bool isShown = ++frames >= framesBetween;
  if (isShown) frames = 0;
  Graphics::DrawOnlyForCaptures(!isShown);
}

// What is loaded and gone leaves holes in memory.
void GiveBackMemory() {
  constexpr int kFramesBetween = 120;  // it takes half a millisecond
  if (realTime && Time::FrameCount() % kFramesBetween == 0) malloc_trim(0);
}

// Once each time that the system begins to run short.
void WatchMemory() {
  constexpr int kFramesBetween = 300;
  static bool lacked = false;
  if (!realTime || Time::FrameCount() % kFramesBetween != 0 || Application::OnLowMemory().Empty()) return;
  const bool lacks = Device::LacksMemory();
  if (lacks && !lacked) Application::OnLowMemory()();
  lacked = lacks;
}

// A disk that was full may have room again. Preferences may say what is in the saves, so they wait for those.
void RetrySaves() {
  constexpr int kFramesBetween = 1800;
  if (Time::FrameCount() % kFramesBetween != 0) return;
  const bool wroteSome = SavedFile::WriteHeld();
  if (wroteSome || (Preferences::WasRefused() && SavedFile::HeldBytes() == 0)) Preferences::Save();
}

void OneFrame() {
  WindowEvents::Take();
  while (Application::Paused() && !Application::Quitting() && realTime) {
    WindowEvents::Take(true);
    lastFrame = nextFrame = SteadyClock::now();
  }
  ChoosePicture();
  float seconds = paced ? Pace() : kFixedFrame;
  Frame::Run(realTime ? seconds : kFixedFrame);
  GiveBackMemory();
  WatchMemory();
  RetrySaves();
}

std::string PackagedFolder() {
  std::error_code error;
  auto program = std::filesystem::read_symlink("/proc/self/exe", error);
  return (program.parent_path().parent_path() / "content").string();
}

void Pausing(bool paused) {
  if (paused) InputEvents::CancelTouches();
  PauseAudio(paused);
}

void Minimise() {
  if (realTime && Display::Window())
    SDL_MinimizeWindow(Display::Window());
  else
    Application::SetPaused(true);
}

void FirstSceneLoaded(Scene*) {
  Scenes::OnLoaded().Remove(&FirstSceneLoaded);
  Startup::Run(Stage::kAfterFirstScene);
}

void Begin(const Options& options, const App& app) {
  Startup::Run(Stage::kRegistration);
  WindowEvents::Start();
  Display::Options display;
  display.title = app.identity.productName;
  if (options.width > 0) {
    display.width = options.width;
    display.height = options.height;
  } else {
    display.fitsDesktop = true;
  }
  display.headless = options.headless;
  display.fullScreen = options.fullScreen;
  display.samples = std::max(1, Quality::Current().antiAliasing);
  const bool shows = Display::Open(display);
  const char* driver = SDL_GetCurrentVideoDriver();
  if (realTime && (!shows || !driver || std::string_view(driver) == "offscreen"))
    throw PlayError("There is no display on which this could be seen. --headless does without one.");
  Screen::SetOrientation(ScreenOrientation::kAutoRotation);  // an upright window shows a wide picture, too
  StartRendering();
  if (Ref<Texture> icon = app.icon.empty() ? Ref<Texture>() : Resources::Load<Texture>(app.icon))
    Display::SetIcon(*icon);
  Graphics::DrawOnlyForCaptures(options.headless);
  if (!paced) WebRequest::SetFrameWait(kFixedFrame);
  VideoPlayer::SetExact(!realTime);
  Application::OnPaused().Add(&Pausing);
  Application::OnMovedToBackground().Add(&Minimise);
  Startup::Run(Stage::kBeforeSplash);
  Startup::Run(Stage::kCodeLoaded);
  Startup::Run(Stage::kBeforeFirstScene);
  Scenes::OnLoaded().Add(&FirstSceneLoaded);
  auto load = Scenes::LoadAsync(options.scene.empty() ? app.firstScene : options.scene, LoadMode::kSingle);
  lastFrame = nextFrame = SteadyClock::now();
  for (int i = 0; i < kLongestLoad && !load->Done() && !Application::Quitting(); ++i) OneFrame();
  if (load->failed && !options.scene.empty())
    throw PlayError("The app can't begin in the scene " + options.scene +
                    ". Those of a bundle are known only once it is open.");
}

void End() {
  World::Quit();
  Graphics::DrawOnlyForCaptures(false);
  StopAudio();
  SavedFile::WriteHeld();
  Preferences::Save();
  Display::Close();
}

// Who plays in a window wants to know only what went wrong. Warnings about an object are for developers.
Log::Handler printed = nullptr;
void PrintTrouble(LogKind kind, const std::string& text, const Object* context) {
  if (kind != LogKind::kLog && !(kind == LogKind::kWarning && context)) printed(kind, text, context);
}

// In place of this process, which ends as it is: whoever waits for it waits for the new one.
void StartAgain(const std::vector<std::string>& arguments, const PlayScript::Restart& restart) {
  std::vector<std::string> words = arguments;
  std::vector<std::string> settings = restart.settings;
  const std::time_t now = Clock::UtcMilliseconds() / 1000;
  char clock[] = "clock=2024-12-24T18:30:00Z";
  std::strftime(clock, sizeof(clock), "clock=%Y-%m-%dT%H:%M:%SZ", std::gmtime(&now));
  settings.push_back(clock);
  for (const std::string& setting : settings) words.insert(words.end(), {"--set", setting});
  words.insert(words.end(), {"--after-line", std::to_string(restart.line)});
  std::vector<char*> list;
  for (std::string& word : words) list.push_back(word.data());
  list.push_back(nullptr);
  std::fflush(nullptr);
  ::close_range(3, ~0u, CLOSE_RANGE_CLOEXEC);
  ::execv("/proc/self/exe", list.data());
  throw PlayError(std::string("The app can't be started again: ") + std::strerror(errno));
}

// Whoever started it by an icon sees no terminal.
int Complain(const std::string& what, int exitCode) {
  std::fprintf(stderr, "%s\n", what.c_str());
  if (realTime && !::isatty(STDERR_FILENO))
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, Application::Who().productName.c_str(), what.c_str(),
                             nullptr);
  return exitCode;
}

}  // namespace

int Play(int argc, char** argv, const App& app) {
  // Pictures are large and come and go: their memory goes back to the system, not into holes of the heap.
  mallopt(M_MMAP_THRESHOLD, 256 << 10);
  mallopt(M_TRIM_THRESHOLD, 1 << 20);
  mallopt(M_ARENA_MAX, 1);  // what one thread has freed, all can use
  Options options;
  std::optional<PlayScript> script;
  try {
    options = Options::Parse(argc, argv);
    if (options.help) return std::printf("%s", Options::Help().c_str()), 0;
    if (!options.script.empty()) script = PlayScript::Read(options.script);
    realTime = !options.headless && !script;
    if (realTime) printed = Log::SetHandler(&PrintTrouble);
    paced = !options.headless;
    Application::SetIdentity(app.identity);
    Application::SetFolders(options.data, options.content.empty() ? PackagedFolder() : options.content);
    WebRequest::SetStandIn(options.services);
    if (app.start) app.start();
    Random::Seed(realTime ? std::random_device()() : 0);
    if (!realTime) Clock::SetStart(Clock::UtcMilliseconds());  // from now on it goes with the frames
    if (script) Device::Set("start", "menu");                  // most want to get to a toy
    for (const auto& [key, value] : options.settings) Device::Set(key, value);
    StartAudio({.device = Device::SoundOn() && !options.headless,
                .file = Device::SoundFile(),
                .level = app.soundLevel});
  } catch (const PlayError& error) {
    return Complain(error.what(), 1);
  } catch (const std::exception& error) {
    return Complain(error.what(), 2);
  }

  std::string failure;
  try {
    Begin(options, app);
    std::optional<PlayScript::Restart> restart;
    if (script) restart = script->Run(&OneFrame, options.scriptLine);
    if (restart && !restart->killed) End();
    if (restart) StartAgain({argv, argv + argc}, *restart);
  } catch (const PlayError& error) {
    failure = error.what();
  }
  // Whoever watches a script in a window may go on by hand.
  if (!failure.empty() || (script && options.headless)) Application::Quit();
  script.reset();
  realTime = !options.headless;
  while (!Application::Quitting()) OneFrame();
  End();
  realTime &= options.script.empty();  // who plays a script reads its log
  return failure.empty() ? Application::ExitCode() : Complain(failure, 1);
}

int Play(std::vector<std::string> words, const App& app) {
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  return Play(static_cast<int>(words.size()), arguments.data(), app);
}

}  // namespace engine
