/*
 * Reads a written piece from a YAML file into a Score, and reports mistakes as std::runtime_error
 * with the path and mostly the line. A Reader serves one file: ReadTop stores tempo, bar length
 * and swing first, because the music is measured with them. ReadMusic then reads form, chords and
 * parts, settles their common length and turns symbols into notes. Sounds and speech follow and
 * don't depend on the beat. Functions that parse single words throw std::invalid_argument, which
 * At turns into an error at the right line.
 */
#include "tools/synth/Score.h"

#include <yaml-cpp/yaml.h>

#include <algorithm>
#include <cmath>
#include <sstream>
#include <stdexcept>

#include "tools/synth/Noise.h"
#include "tools/synth/Notation.h"

namespace synth {
namespace {

constexpr float kLongest = 300;  // seconds; more is a slip of the pen

class Reader {
 public:
  explicit Reader(std::string path) : path_(std::move(path)) {}

  Score Read() {
    // BadFile is a YAML::Exception too, so its handler must come first, or a file that can't be
    // opened would be reported with a line.
    try {
      ReadTop(YAML::LoadFile(path_));
    } catch (const YAML::BadFile&) {
      throw std::runtime_error(path_ + ": can't be read");
    } catch (const YAML::Exception& e) {
      Fail(e.mark.line, e.msg);
    }
    return std::move(score_);
  }

 private:
  [[noreturn]] void Fail(int line, const std::string& message) const {
    throw std::runtime_error(path_ + ":" + std::to_string(std::max(line, 0) + 1) + ": " + message);
  }

  // Runs a step that reads words of this line, so that its errors name the line.
  template <class Step>
  auto At(int line, Step step) const {
    try {
      // Only std::invalid_argument is caught. The runtime_error of a Fail further in passes
      // through with the line it already has.
      return step();
    } catch (const std::invalid_argument& e) {
      Fail(line, e.what());
    }
  }

  // An unknown name is an error, so that a misspelt setting doesn't quietly leave its default in
  // place.
  void CheckKeys(const YAML::Node& map, std::initializer_list<const char*> known) const {
    if (!map.IsMap()) Fail(map.Mark().line, "expected \"name: value\" here");
    for (const auto& entry : map) {
      const std::string& key = entry.first.Scalar();
      if (std::find(known.begin(), known.end(), key) == known.end())
        Fail(entry.first.Mark().line, "\"" + key + "\" is not known here");
    }
  }

  // The range holds for written values only; the default is returned unchecked. ReadTop uses this
  // for "length", whose default 0 lies below the lowest value allowed, 0.02.
  float Number(const YAML::Node& map, const char* key, float otherwise, float lowest, float highest) const {
    const YAML::Node node = map[key];
    if (!node) return otherwise;
    float value = At(node.Mark().line, [&] { return ReadNumber(node.Scalar()); });
    if (value < lowest || value > highest) {
      char range[64];
      snprintf(range, sizeof range, " must lie between %g and %g", lowest, highest);
      Fail(node.Mark().line, key + std::string(range));
    }
    return value;
  }

  void ReadTop(const YAML::Node& top) {
    CheckKeys(top, {"loop", "chained", "length", "volume", "room", "tempo", "beats", "swing", "form",
                    "chords", "parts", "sounds"});
    score_.loop = top["loop"] && top["loop"].as<bool>();
    score_.chained = top["chained"] && top["chained"].as<bool>();
    score_.volume = Number(top, "volume", 1, 0, 4);
    // The default depends on the loop flag, which must therefore be read before.
    score_.room = Number(top, "room", score_.loop ? 0.2f : 0, 0, 1);
    secondsPerBeat_ = 60 / Number(top, "tempo", 100, 20, 400);
    beatsPerBar_ = Number(top, "beats", 4, 1, 16);
    swing_ = Number(top, "swing", 0.5f, 0.5f, 0.75f);
    // This needs the three timing values above, and it sets score_.length from the beats. For a
    // single sound that length is replaced below.
    ReadMusic(top);
    for (const YAML::Node& sound : top["sounds"]) ReadSound(sound);
    if (score_.loop && score_.length < 1) Fail(top.Mark().line, "a loop needs bars for a second at least");
    if (!score_.loop) score_.length = Number(top, "length", 0, 0.02f, kLongest);
    if (score_.tones.empty() && score_.words.empty() && score_.parts.empty())
      Fail(top.Mark().line, "there is nothing to play");
  }

  // Works in two rounds, because no track can be filled up before the longest is known. With
  // chords of 16 beats and a part of 32 at tempo 120, the length is 32 * 0.5 = 16 seconds, and
  // both tracks are then repeated to 32 beats.
  void ReadMusic(const YAML::Node& top) {
    Track chords;
    // The form comes first, since ReadTrack lays sections out along form_.
    if (top["form"]) ReadForm(top);
    if (top["chords"]) chords = ReadTrack(top["chords"]);
    double beats = chords.beats;
    std::vector<Track> tracks;
    for (const YAML::Node& part : top["parts"]) {
      CheckKeys(part, {"instrument", "volume", "pan", "from", "notes"});
      if (!part["notes"]) Fail(part.Mark().line, "a part needs notes");
      tracks.push_back(ReadTrack(part["notes"]));
      beats = std::max(beats, tracks.back().beats);
    }
    score_.length = beats * secondsPerBeat_;
    if (score_.length > kLongest) Fail(top.Mark().line, "the tune is longer than five minutes");

    // Chords go before the parts, because ReadPart looks up the harmony of each stroke in chords_.
    if (top["chords"]) ReadChords(top["chords"], chords, beats);
    for (size_t i = 0; i < tracks.size(); i++) ReadPart(top["parts"][i], tracks[i], beats);
  }

  // The sections in their order; each is as long as its chords.
  void ReadForm(const YAML::Node& top) {
    const YAML::Node chords = top["chords"];
    if (!chords || !chords.IsMap())
      Fail(top["form"].Mark().line, "a form needs chords for each of its sections");
    std::istringstream names(top["form"].Scalar());
    for (std::string name; names >> name;) {
      const YAML::Node lines = LinesOf(chords, name);
      if (!lines) Fail(chords.Mark().line, "section " + name + " has no chords");
      form_.push_back({name, ReadLines(lines).beats});
    }
  }

  // "A2" plays what is written for "A", but for what is written for itself.
  static YAML::Node LinesOf(const YAML::Node& sections, const std::string& name) {
    if (const YAML::Node own = sections[name]) return own;
    // Cuts the digits off the end, so "A12" looks for "A".
    return sections[name.substr(0, name.find_last_not_of("0123456789") + 1)];
  }

  Track ReadTrack(const YAML::Node& lines) const {
    // Lines that aren't split into sections run straight through and pay no heed to the form.
    if (!lines.IsMap()) return ReadLines(lines);
    // An entry counts as used only if LinesOf picks it for some section. So "A" is refused too if
    // all the sections that could use it have lines of their own. The test is for the same node,
    // not for equal text.
    for (const auto& entry : lines)
      if (std::none_of(form_.begin(), form_.end(), [&](const Section& section) {
            const YAML::Node own = LinesOf(lines, section.name);
            return own && own.is(entry.second);
          }))
        Fail(entry.first.Mark().line, "the form has no section " + entry.first.Scalar());
    Track whole;
    for (const Section& section : form_) {
      Track track;
      if (const YAML::Node own = LinesOf(lines, section.name)) {
        track = ReadLines(own);
        At(own.Mark().line, [&] { track.RepeatTo(section.beats); });
      }
      track.beats = section.beats;  // without lines it is silent
      whole.Add(track);
    }
    return whole;
  }

  // Takes one line of bars or a list of them. The line number goes along with the text, so that a
  // symbol that turns out wrong later can still be traced to its place.
  Track ReadLines(const YAML::Node& lines) const {
    Track track;
    auto add = [&](const YAML::Node& node) {
      int line = node.Mark().line;
      if (!node.IsScalar()) Fail(line, "expected a line of bars");
      At(line, [&] { track.Add(node.Scalar(), beatsPerBar_, line); });
    };
    if (lines.IsSequence()) {
      for (const YAML::Node& line : lines) add(line);
    } else {
      add(lines);
    }
    if (!track.beats) Fail(lines.Mark().line, "there are no bars here");
    return track;
  }

  void ReadChords(const YAML::Node& node, Track& track, double beats) {
    At(node.Mark().line, [&] { track.RepeatTo(beats); });
    for (const Symbol& symbol : track.symbols)
      chords_.push_back({symbol.start, At(symbol.line, [&] { return ReadChord(symbol.text); })});
  }

  // Returns the last chord that has begun by this beat, or null if there is none yet. This relies
  // on chords_ being in order of time. The small allowance lets a note at 3.9999999 get the chord
  // that starts at 4. The pointer leads into chords_, which must not grow while it is in use.
  const Chord* ChordAt(double beat) const {
    const Chord* found = nullptr;
    for (const auto& [start, chord] : chords_)
      if (start <= beat + 1e-6) found = &chord;
    return found;
  }

  void ReadPart(const YAML::Node& node, Track& track, double beats) {
    Part part;
    const YAML::Node name = node["instrument"];
    part.instrument = name && name.IsScalar() ? FindInstrument(name.Scalar()) : nullptr;
    if (!part.instrument)
      Fail((name ? name : node).Mark().line, "a part needs an instrument, one of " + InstrumentNames());
    part.volume = Number(node, "volume", 1, 0, 4);
    part.pan = Number(node, "pan", 0, -1, 1);
    // Pitches count semitones with 440 Hz at 69, so 60 is middle C.
    float from = 60;
    if (const YAML::Node lowest = node["from"])
      from = At(lowest.Mark().line, [&] { return ReadPitch(lowest.Scalar()); });
    At(node["notes"].Mark().line, [&] { track.RepeatTo(beats); });
    for (const Symbol& symbol : track.symbols) {
      // A rest adds no note. The symbols after it carry their own start, so nothing shifts.
      if (symbol.text == "_") continue;
      Harmony harmony{ChordAt(symbol.start), from, part.instrument->beat};
      AddNotes(part, symbol, At(symbol.line, [&] { return ReadStroke(symbol.text, harmony); }));
    }
    score_.parts.push_back(std::move(part));
  }

  void AddNotes(Part& part, const Symbol& symbol, const Stroke& stroke) {
    // Both ends go through Seconds, so that swing changes the length as well. With swing 0.6 and
    // 0.6 seconds per beat, a note from beat 0.5 to 1 starts at 0.36 and lasts 0.24 seconds.
    double start = Seconds(symbol.start), end = Seconds(symbol.start + symbol.length);
    // Chance is drawn once for the stroke and not for each pitch, so the notes of a chord stay
    // together and equally strong.
    float force = stroke.force * Stress(symbol.start) * (1 + 0.1f * hand_.Next());
    double late = score_.loop ? 0.006 * (1 + hand_.Next()) : 0;
    for (float pitch : stroke.pitches) part.notes.push_back({start + late, end - start, pitch, force});
  }

  // Swing makes the second half of each beat come later.
  double Seconds(double beat) const {
    // The allowance takes 2.9999999999 for beat 3. The rest would then be slightly negative, so it
    // is held at 0.
    double whole = std::floor(beat + 1e-9), rest = std::max(0.0, beat - whole);
    // Each half of the beat is stretched or squeezed evenly. With swing 0.6, a quarter into the
    // beat becomes 0.3, the half 0.6, and three quarters 0.8; whole beats stay where they are.
    double swung = rest < 0.5 ? rest * 2 * swing_ : swing_ + (rest - 0.5) * 2 * (1 - swing_);
    return (whole + swung) * secondsPerBeat_;
  }

  // A bar's first note leans on, notes between the beats step back.
  float Stress(double beat) const {
    // The nudge keeps a beat just below a bar line from counting as the end of the bar before. In
    // bars of 4, beat 4 gives 1, beat 5 gives 0.92 and beat 5.5 gives 0.84.
    double inBar = std::fmod(beat + 1e-6, beatsPerBar_);
    if (inBar < 1e-3) return 1;
    return std::fmod(inBar, 1) < 1e-3 ? 0.92f : 0.84f;
  }

  void ReadSpeech(const YAML::Node& node) {
    CheckKeys(node, {"say", "at", "volume", "size", "speed", "breath", "pitch"});
    Speech speech;
    speech.text = node["say"].Scalar();
    speech.at = Number(node, "at", 0, 0, kLongest);
    speech.volume = Number(node, "volume", 1, 0, 4);
    speech.size = Number(node, "size", 1, 0.5f, 2);
    speech.speed = Number(node, "speed", 1, 0.2f, 5);
    speech.breath = Number(node, "breath", 0.1f, 0, 2);
    if (const YAML::Node pitch = node["pitch"]) {
      // The default pitch has to go, or it would lead the written ones. Only the values of the
      // curve are kept; its times are dropped, because the speaker spreads the pitches evenly over
      // the word.
      speech.pitches.clear();
      for (const Curve::Point& point :
           At(pitch.Mark().line, [&] { return ReadCurve(pitch.Scalar(), 1, ReadPitchOrHertz); }).points)
        speech.pitches.push_back(point.value);
    }
    // The text is parsed here just to find mistakes while the line is still known; Say parses it
    // again.
    At(node["say"].Mark().line, [&] { CheckSpeech(speech.text); });
    score_.words.push_back(std::move(speech));
  }

  void ReadSound(const YAML::Node& node) {
    if (node.IsMap() && node["say"]) return ReadSpeech(node);
    CheckKeys(node, {"wave", "at", "length", "volume", "pitch", "level", "wobble", "vowel", "width"});
    Tone tone;
    tone.at = Number(node, "at", 0, 0, kLongest);
    // The length must be known before the curves are read, since Values passes it to ReadCurve.
    // Its lower limit of 0.005 also keeps the end of the default level curve behind its peak at
    // 0.004.
    tone.length = Number(node, "length", 0.2f, 0.005f, kLongest);
    tone.volume = Number(node, "volume", 1, 0, 4);
    tone.width = Number(node, "width", 1, 0.1f, 5);
    tone.wave = ReadWave(node);
    tone.pitch = Values(node, "pitch", tone, ReadPitchOrHertz);
    tone.level = node["level"] ? Values(node, "level", tone, ReadNumber)
                               : Curve({{0, 0}, {0.004f, 1}, {tone.length, 0}});
    if (const YAML::Node wobble = node["wobble"]) {
      CheckKeys(wobble, {"rate", "depth"});
      tone.wobbleRate = Values(wobble, "rate", tone, ReadNumber);
      tone.wobbleDepth = Values(wobble, "depth", tone, ReadNumber);
    }
    if (tone.wave == Wave::Voice) {
      // The same vowels are read three times, once for each resonance, which gives three curves
      // over the same text.
      tone.resonance[0] = Values(node, "vowel", tone, ReadVowel<0>);
      tone.resonance[1] = Values(node, "vowel", tone, ReadVowel<1>);
      tone.resonance[2] = Values(node, "vowel", tone, ReadVowel<2>);
    }
    score_.tones.push_back(std::move(tone));
  }

  // Unlike Number this has no default: a missing value is an error.
  Curve Values(const YAML::Node& map, const char* key, const Tone& tone,
               float (*read)(const std::string&)) const {
    const YAML::Node node = map[key];
    if (!node || !node.IsScalar())
      Fail((node ? node : map).Mark().line, std::string("expected values for ") + key);
    return At(node.Mark().line, [&] { return ReadCurve(node.Scalar(), tone.length, read); });
  }

  // The index is a template argument because ReadCurve is handed a plain function pointer, which
  // can't carry a captured value.
  template <int index>
  static float ReadVowel(const std::string& name) {
    const std::array<float, 3>* resonance = FindVowel(name);
    if (!resonance) throw std::invalid_argument("\"" + name + "\" is no vowel");
    return (*resonance)[index];
  }

  Wave ReadWave(const YAML::Node& node) const {
    // The place in this list is cast to Wave, so the names must keep the order of the enumerators.
    static constexpr const char* kNames[] = {"sine", "triangle", "round", "hollow", "reed", "voice", "noise"};
    const YAML::Node name = node["wave"];
    if (name && name.IsScalar())
      for (size_t i = 0; i < std::size(kNames); i++)
        if (name.Scalar() == kNames[i]) return Wave(i);
    Fail((name ? name : node).Mark().line,
         "a sound needs a wave: sine, triangle, round, hollow, reed, voice or noise");
  }

  std::string path_;
  Score score_;
  double secondsPerBeat_ = 0, beatsPerBar_ = 0, swing_ = 0;
  struct Section {
    std::string name;
    double beats;
  };
  // Filled by ReadForm and empty without a form; a track written as a map of sections then fails
  // at its first entry.
  std::vector<Section> form_;
  std::vector<std::pair<double, Chord>> chords_;
  Noise hand_{1};  // nobody plays like a machine
};

}  // namespace

Score ReadScore(const std::string& path) { return Reader(path).Read(); }

}  // namespace synth
