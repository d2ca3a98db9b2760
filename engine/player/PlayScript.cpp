/*
 * Reads a script with one step a line and plays it against the running app. Read() checks each
 * line against the table of commands and writes loops out as copies of their steps, so Run() walks
 * a flat list. Playing carries out the steps: it feeds input to the engine, runs frames through
 * the callback, and remembers between steps which fingers are down and what was set. A step that
 * fails ends the script with its file and line, unless it began with try.
 */
#include "engine/player/PlayScript.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>
#include <utility>

#include "engine/core/Math.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/net/WebRequest.h"
#include "engine/player/LogWatch.h"
#include "engine/player/RandomTouches.h"
#include "engine/player/ScreenPoint.h"
#include "engine/player/WorldText.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"

namespace engine {

namespace {

constexpr int kTapFrames = 4;

// What a command takes, in this order: [finger] target seconds. `expect` has its seconds first.
struct Command {
  const char* name;
  bool finger, target, seconds;
  // Shown by Parse() when a line doesn't fit the flags.
  const char* usage;
};
constexpr Command kCommands[] = {
    {"wait", false, false, true, "wait SECONDS"},
    {"tap", true, true, false, "tap POINT"},
    {"press", true, true, false, "press [FINGER] POINT"},
    {"move", true, true, true, "move [FINGER] POINT SECONDS"},
    {"lift", true, false, false, "lift [FINGER]"},
    {"key", false, true, false, "key back, return, tab, delete, space, comma, period, or an arrow like up"},
    {"type", false, true, false, "type TEXT"},
    {"show", false, true, false, "show NAME"},
    {"random", false, true, true, "random SEED [FINGERS] SECONDS"},
    {"pause", false, false, true, "pause SECONDS"},
    {"set", false, true, false, "set KEY=VALUE"},
    {"restart", false, false, false, "restart"},
    {"kill", false, false, false, "kill"},
    {"expect", false, true, true, "expect SECONDS TEXT"},
    {"shot", false, true, false, "shot FILE.png"},
    {"dump", false, true, false, "dump FILE"},
    {"serve", false, true, false, "serve WHAT"},
    {"quit", false, false, false, "quit"},
    {"repeat", false, false, true, "repeat TIMES"},
    {"end", false, false, false, "end"},
};

// Both helpers cut a word off and trim what is left, so they can be called in a row; an empty text
// gives an empty word.
std::string TakeFirst(std::string& text) {
  size_t end = std::min(text.find_first_of(" \t"), text.size());
  std::string word = text.substr(0, end);
  text = Trim(text.substr(end));
  return word;
}
std::string TakeLast(std::string& text) {
  // Without a blank, npos + 1 wraps round to 0 and the whole text is the word.
  size_t start = text.find_last_of(" \t") + 1;  // 0 when there is one word
  std::string word = text.substr(start);
  text = Trim(text.substr(0, start));
  return word;
}

bool IsFinger(const std::string& word) { return word.size() == 1 && word[0] >= '1' && word[0] <= '9'; }

std::optional<Key> KeyNamed(const std::string& name) {
  constexpr std::pair<const char*, Key> keys[] = {
      {"back", Key::kEscape}, {"return", Key::kReturn}, {"tab", Key::kTab},      {"delete", Key::kBackspace},
      {"up", Key::kUp},       {"down", Key::kDown},     {"left", Key::kLeft},    {"right", Key::kRight},
      {"space", Key::kSpace}, {"comma", Key::kComma},   {"period", Key::kPeriod}};
  for (const auto& [word, key] : keys)
    if (name == word) return key;
  return {};
}

// Rounds up to whole frames. The small allowance, a thousandth of a frame, keeps a rounding error
// from adding one: 30.0001 frames stay 30, while 0.6 become 1 and 0 stay 0.
int FramesIn(double seconds) { return static_cast<int>(std::ceil(seconds / kFixedFrame - 1e-3)); }

}  // namespace

PlayScript::Step PlayScript::Parse(const std::string& text) {
  Step step;
  std::string rest = text;
  step.command = TakeFirst(rest);
  step.mayFail = step.command == "try";
  if (step.mayFail) step.command = TakeFirst(rest);
  auto command = std::find_if(std::begin(kCommands), std::end(kCommands),
                              [&](const Command& c) { return step.command == c.name; });
  if (command == std::end(kCommands)) throw PlayError("there is no such step");
  auto check = [&](bool good) {
    if (!good) throw PlayError(std::string("it should be: ") + command->usage);
  };
  if (command->finger) {
    std::string after = rest, first = TakeFirst(after);
    // A digit is a finger only if the rest still fits the command. "press 2 Door" means the second
    // finger, stored as 1; in "press 2" nothing would be left to press, so 2 is the target and the
    // finger stays 0.
    if (IsFinger(first) && after.empty() != command->target) {
      step.finger = first[0] - '1';
      rest = after;
    }
  }
  if (command->seconds) {
    // The text of expect may hold blanks and end in a number, so its seconds stand in front.
    // Elsewhere they come last: "move 2 0.5,0.2 1" leaves "0.5,0.2" as the target.
    bool first = step.command == "expect";
    check(ParseFloat(first ? TakeFirst(rest) : TakeLast(rest), step.seconds) && step.seconds >= 0);
  }
  // A target must be there exactly when the command takes one: "tap" alone and "quit now" both
  // fail.
  check(rest.empty() != command->target);
  // Do() uses the result of KeyNamed() without a test and relies on this check.
  check(step.command != "key" || KeyNamed(rest));
  step.target = rest;
  return step;
}

PlayScript PlayScript::Read(const std::string& file) {
  PlayScript script;
  script.file_ = file;
  script.log_ = std::make_shared<LogWatch>();
  std::optional<std::string> text = Files::Read(file);
  if (!text) throw PlayError("There is no play script " + file + ".");
  int line = 0;
  std::optional<std::pair<size_t, double>> loop;  // where it begins, and how often it is played
  for (const std::string& each : Split(*text, '\n')) {
    // Blank lines and remarks count too, so that the numbers match the file.
    ++line;
    std::string trimmed = Trim(each);
    if (trimmed.empty() || trimmed[0] == '#') continue;
    try {
      script.steps_.push_back(Parse(trimmed));
    } catch (const PlayError& error) {
      throw PlayError(file + ":" + std::to_string(line) + ": " + trimmed + ": " + error.what());
    }
    script.steps_.back().line = line;
    script.steps_.back().text = trimmed;
    const Step& step = script.steps_.back();
    if (step.command != "repeat" && step.command != "end") continue;
    // Catches both a repeat within a repeat and an end without one: loops can't be nested.
    if (loop.has_value() == (step.command == "repeat"))
      throw PlayError(file + ":" + std::to_string(line) + ": repeat and end belong together");
    // Copied out because pop_back() destroys the step that the reference points to.
    const double times = step.seconds;
    script.steps_.pop_back();
    if (!loop) {
      loop = {script.steps_.size(), times};
      continue;
    }
    // A copy, since a vector can't insert a range of its own elements into itself.
    const std::vector<Step> steps(script.steps_.begin() + static_cast<long>(loop->first),
                                  script.steps_.end());
    // The steps are in the list once already: "repeat 3" adds two copies, and "repeat 0" still
    // plays them once. Copies keep their line number for messages.
    for (int i = 1; i < loop->second; ++i)
      script.steps_.insert(script.steps_.end(), steps.begin(), steps.end());
    loop.reset();
  }
  if (loop) throw PlayError(file + ": a repeat has no end");
  return script;
}

// The state of one run. Steps share it, so a finger pressed by one step can be moved and lifted by
// later ones.
class Playing {
 public:
  Playing(void (*frame)(), LogWatch& log) : frame_(frame), log_(log) {}

  // A new command needs a branch here, or it does nothing. Four have none on purpose: Run()
  // handles restart and kill, and Read() has resolved repeat and end.
  void Do(const PlayScript::Step& step) {
    if (step.command == "wait")
      Frames(FramesIn(step.seconds));
    else if (step.command == "tap")
      Tap(step);
    else if (step.command == "press")
      Press(step);
    else if (step.command == "move")
      Move(step);
    else if (step.command == "lift")
      Lift(step);
    else if (step.command == "key")
      PressKey(*KeyNamed(step.target));
    else if (step.command == "type")
      Type(step.target);
    else if (step.command == "show")
      Show(step.target);
    else if (step.command == "random")
      TouchAtRandom(step);
    else if (step.command == "pause")
      Pause(step.seconds);
    else if (step.command == "set")
      Set(step.target);
    else if (step.command == "expect")
      Expect(step);
    else if (step.command == "shot")
      Shoot(step.target);
    else if (step.command == "dump")
      Dump(step.target);
    else if (step.command == "serve")
      Serve(step.target);
    else if (step.command == "quit")
      Application::Quit();
  }

 private:
  void Frames(int count) {
    for (int i = 0; i < count; ++i) Frame();
  }
  // The way by which steps let time pass. It fails once the app is quitting, which ends long
  // waits, and brings a paused app back before the frame runs.
  void Frame() {
    if (Application::Quitting()) throw PlayError("the app has ended");
    if (Application::Paused()) Return();
    frame_();
  }

  // "0.5,0.2", or an object.
  static Vector2 PointAt(const std::string& target) {
    // Two numbers are shares of the screen: "0.5,0.2" on 1280x720 is 640,144. Anything else is
    // looked up as the name of an object, even with a comma in it.
    std::vector<std::string> shares = Split(target, ',');
    double x = 0, y = 0;
    if (shares.size() == 2 && ParseFloat(Trim(shares[0]), x) && ParseFloat(Trim(shares[1]), y))
      return {static_cast<float>(x * Screen::Width()), static_cast<float>(y * Screen::Height())};
    const FoundObject found = FindOnScreen(target);
    if (!found.object) throw PlayError("there is no active object of that name");
    if (!found.point) throw PlayError("it isn't on the screen");
    return *found.point;
  }

  // Each event gets a frame of its own, so the app sees every phase.
  void Touch(int finger, TouchPhase phase, Vector2 position) {
    fingers_[finger] = position;
    InputEvents::Touch(finger, phase, position);
    Frame();
  }
  Vector2 PositionOf(int finger) const {
    auto found = fingers_.find(finger);
    if (found == fingers_.end()) throw PlayError("that finger isn't down");
    return found->second;
  }

  void Press(const PlayScript::Step& step) {
    if (fingers_.contains(step.finger)) throw PlayError("that finger is down already");
    Touch(step.finger, TouchPhase::kBegan, PointAt(step.target));
  }
  void Move(const PlayScript::Step& step) {
    // Both are looked up before the first event, so a wrong finger or target moves nothing.
    Vector2 from = PositionOf(step.finger), to = PointAt(step.target);
    // Even a move of 0 seconds sends one event, which lands on the target: the last share is
    // always 1.
    int frames = std::max(1, FramesIn(step.seconds));
    for (int i = 1; i <= frames; ++i)
      Touch(step.finger, TouchPhase::kMoved, Lerp(from, to, static_cast<float>(i) / frames));
  }
  void Lift(const PlayScript::Step& step) {
    Touch(step.finger, TouchPhase::kEnded, PositionOf(step.finger));
    fingers_.erase(step.finger);
  }
  void Tap(const PlayScript::Step& step) {
    Press(step);
    // Press() has run one frame already; with these three the finger is down for four before the
    // lift.
    Frames(kTapFrames - 1);
    Lift(step);
  }

  // Pushes what holds it with a finger, as often as it takes.
  void Show(const std::string& name) {
    // Each round looks the object up anew, drags finger 0 by the distance that is lacking, and
    // waits. A round takes 66 frames, so giving up takes 2640.
    static constexpr int kMostPushes = 40, kPushFrames = 20, kRestFrames = 40;
    const Vector2 size(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()));
    // It counts as shown only within this margin: on 1280x720, x from 102.4 to 1177.6 and y from
    // 57.6 to 662.4.
    const Vector2 low = size * 0.08f, high = size * 0.92f;
    for (int push = 0; push < kMostPushes; ++push) {
      const FoundObject found = FindOnScreen(name);
      if (!found.object) throw PlayError("there is no active object of that name");
      const std::optional<Vector2> place = PlaceOf(*found.object);
      if (!place) break;
      const Vector2 nearest(Clamp(place->x, low.x, high.x), Clamp(place->y, low.y, high.y));
      // Clamping changed nothing, so it lies within the margin.
      if (nearest == *place) return;
      // Along the row or the column in which it lies, from the middle.
      const Vector2 from(nearest.x == place->x ? place->x : size.x / 2,
                         nearest.y == place->y ? place->y : size.y / 2);
      // From the object towards the screen. At 1500,300 on 1280x720 the nearest point is
      // 1177.6,300, so the finger goes from 640,300 to 317.6,300.
      Vector2 way = nearest - *place;
      // A finger that hardly moves only taps.
      const float least = size.y * 0.06f;
      if (way.Length() < least) way = way.Normalized() * least;
      // A long way is cut off at the margin; the next rounds do the rest.
      const Vector2 to(Clamp(from.x + way.x, low.x, high.x), Clamp(from.y + way.y, low.y, high.y));
      Touch(0, TouchPhase::kBegan, from);
      for (int i = 1; i <= kPushFrames; ++i)
        Touch(0, TouchPhase::kMoved, Lerp(from, to, static_cast<float>(i) / kPushFrames));
      Frames(kTapFrames);
      Touch(0, TouchPhase::kEnded, to);
      // Touch() has noted finger 0 as down; left there, a later press with it would be refused.
      fingers_.clear();
      Frames(kRestFrames);
    }
    throw PlayError("no finger brings it onto the screen");
  }

  void TouchAtRandom(const PlayScript::Step& step) {
    // The seconds are gone already: "random 7 3 10" leaves "7 3", seed 7 and three fingers.
    // Without the second number it is one finger.
    std::string rest = step.target;
    int64_t seed = 0, fingers = 1;
    if (!ParseInt(TakeFirst(rest), seed) || (!rest.empty() && !ParseInt(rest, fingers)) || fingers < 1)
      throw PlayError("it should be: random SEED [FINGERS] SECONDS");
    RandomTouches touches(static_cast<int>(seed), static_cast<int>(fingers));
    for (int left = FramesIn(step.seconds); left > 0; --left) {
      touches.Frame();
      Frame();
    }
    touches.Lift();
    Frame();
  }

  void Set(const std::string& setting) {
    const size_t equals = setting.find('=');
    if (equals == std::string::npos) throw PlayError("it should be: set KEY=VALUE");
    Device::Set(setting.substr(0, equals), setting.substr(equals + 1));
    // Kept only once the device has taken it, for a restart to pass on to the new process.
    settings.push_back(setting);
  }

  void PressKey(Key key) {
    InputEvents::KeyDown(key);
    // Down and up get a frame each, or the app might miss the key.
    Frame();
    InputEvents::KeyUp(key);
    Frame();
  }
  void Type(const std::string& text) {
    InputEvents::Text(text);
    // Only after a frame can it be known whether a field has read the text.
    Frame();
    if (!InputEvents::TextWasRead()) throw PlayError("nothing takes text: tap a field first");
  }

  void Pause(double seconds) {
    if (Application::Quitting()) throw PlayError("the app has ended");
    Application::SetFocused(false);
    Application::SetPaused(true);
    // Pausing cancels the touches in the player, so the script must press anew afterwards.
    fingers_.clear();
    // The app may quit on being paused; then it isn't brought back.
    if (Application::Quitting()) return;
    // Nobody waits: the clock jumps ahead instead, so "pause 3600" returns at once, an hour later
    // for the app.
    Clock::SetStart(Clock::UtcMilliseconds() + std::llround(seconds * 1000));
    Return();
  }
  static void Return() {
    Application::SetPaused(false);
    Application::SetFocused(true);
  }

  void Expect(const PlayScript::Step& step) {
    // Looks before it runs a frame, so a line logged during earlier steps counts if no expect has
    // passed it yet. With 0 seconds only such lines do.
    for (int left = FramesIn(step.seconds); !log_.Take(step.target); --left) {
      if (left <= 0) throw PlayError("the log didn't say so in time");
      Frame();
    }
  }

  // The stand-in for the app's services answers otherwise from now on.
  void Serve(const std::string& what) {
    // Frames go on until the answer is there, so the app keeps running meanwhile.
    WebRequest request("http://services/serve/" + what);
    request.Send();
    while (request.KeepWaiting()) Frame();
    if (!request.Succeeded())
      throw PlayError(request.Text().empty() ? "there is no host: see --services" : request.Text());
  }

  void Shoot(std::string file) {
    Ref<Texture> picture = Graphics::CaptureScreen();
    if (!picture) throw PlayError("there is no picture: this machine can't draw");
    if (const size_t sign = file.find('#'); sign != std::string::npos) {
      // Counted by the name as written: "door#.png" gives door01.png, then door02.png, and from
      // the tenth on no zero is put in front.
      const std::string number = std::to_string(++numbered_[file]);
      file.replace(sign, 1, std::string(number.size() < 2, '0') + number);
    }
    Files::Write(file, picture->EncodePng());
  }

  void Dump(const std::string& file) {
    // Draws are kept as text for just this one frame, which has to run before the text is written.
    Graphics::KeepDrawsAsText(true);
    Frame();
    Graphics::KeepDrawsAsText(false);
    Files::Write(file, WorldText());
  }

  void (*frame_)();
  std::map<int, Vector2> fingers_;
  std::map<std::string, int> numbered_;  // pictures of a series
  LogWatch& log_;

 public:
  std::vector<std::string> settings;
};

std::optional<PlayScript::Restart> PlayScript::Run(void (*frame)(), int after) const {
  Playing playing(frame, *log_);
  for (const Step& step : steps_) {
    if (step.line <= after) continue;
    // These end the run and leave the rest to the caller, which needs the line and the settings to
    // go on.
    if (step.command == "restart" || step.command == "kill")
      return Restart{step.line, step.command == "kill", playing.settings};
    try {
      playing.Do(step);
    } catch (const std::exception& error) {
      // A try forgives any failure except that the app is quitting, since no later step could run
      // a frame.
      if (step.mayFail && !Application::Quitting()) continue;
      throw PlayError(file_ + ":" + std::to_string(step.line) + ": " + step.text + ": " + error.what());
    }
    if (step.command == "quit") break;
  }
  return std::nullopt;
}

}  // namespace engine
