/*
 * Turns the text of a score into timed symbols, and single words into pitches, chords, strokes and
 * curves. A Track cuts a line into bars at "|", and each bar is divided evenly among its slots,
 * with parentheses dividing a slot further. The symbols keep their text; ReadStroke later turns
 * one into pitches, for which it needs the harmony of that moment. Pitches are counted in
 * semitones, with C4 at 60 and A4 at 69.
 */
#include "tools/synth/Notation.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>
#include <sstream>
#include <stdexcept>

namespace synth {
namespace {

[[noreturn]] void Fail(const std::string& message) { throw std::invalid_argument(message); }

std::vector<std::string> Words(const std::string& text) {
  std::istringstream in(text);
  std::vector<std::string> words;
  for (std::string word; in >> word;) words.push_back(word);
  return words;
}

// Splits at the top level: "a (b c) d" is three slots.
std::vector<std::string> Slots(const std::string& bar) {
  std::vector<std::string> slots;
  int depth = 0;
  bool open = false;  // a slot is being read
  for (char c : bar) {
    // Closing comes before the test for a gap, so that a ")" too many is found at once. Blanks
    // inside parentheses stay in the slot, for Divide to split later.
    if (c == ')' && --depth < 0) Fail("\")\" without \"(\"");
    bool gap = depth == 0 && (c == ' ' || c == '\t' || c == '\n');
    if (!gap && !open) slots.emplace_back();
    open = !gap;
    if (open) slots.back() += c;
    if (c == '(') depth++;
  }
  if (depth > 0) Fail("\"(\" without \")\"");
  return slots;
}

void Divide(const std::string& bar, double start, double length, std::vector<Symbol>& track) {
  std::vector<std::string> slots = Slots(bar);
  if (slots.empty()) Fail("a bar is empty; write _ for a rest");
  double step = length / slots.size();
  for (const std::string& slot : slots) {
    if (slot[0] == '(' && slot.back() == ')') {
      Divide(slot.substr(1, slot.size() - 2), start, step, track);
    } else if (slot == ".") {
      if (track.empty()) Fail("\".\" holds a note, but there is none before it");
      // The last symbol may be from an earlier bar or line, so a note can be held across them. A
      // rest is a symbol too and is lengthened the same way.
      track.back().length += step;
    } else {
      track.push_back({slot, start, step});
    }
    start += step;
  }
}

// C is 0; -1 if it is no note's name. Moves `at` past the name.
int ReadLetter(const std::string& text, size_t& at) {
  // Semitones above C, in the order A to G.
  static constexpr int kSteps[] = {9, 11, 0, 2, 4, 5, 7};
  if (at >= text.size() || text[at] < 'A' || text[at] > 'G') return -1;
  int step = kSteps[text[at++] - 'A'];
  if (at < text.size() && text[at] == '#') return at++, (step + 1) % 12;
  // Adding 11 is going down by one without leaving 0..11: Cb becomes 11.
  if (at < text.size() && text[at] == 'b') return at++, (step + 11) % 12;
  return step;
}

// The lowest whole pitch of this tone that isn't below `from`; `from` itself counts. For 60 and
// tone 7 it is 67. In C++ the remainder of a negative number is negative or 0, hence the second +
// 12.
float NextUp(float from, int tone) {
  int start = int(std::ceil(from));
  return start + ((tone - start) % 12 + 12) % 12;
}

// Counts from 1 and goes on into higher octaves: in C major from 60, the numbers 1 to 4 are 60,
// 64, 67 and 72.
float ChordTone(const Chord& chord, float from, int number) {
  float pitch = from;
  for (int i = 0; i < number; i++) {
    float next = 1000;
    for (int tone : chord.tones) next = std::min(next, NextUp(pitch, tone));
    // One higher, or the next search would find the same tone again. The last step is undone on
    // return.
    pitch = next + 1;
  }
  return pitch - 1;
}

float ReadVoice(const std::string& name, const Harmony& harmony) {
  // Fail never returns; the 0 after it only gives the expression a type.
  if (name == "x") return harmony.beat ? harmony.beat : (Fail("\"x\" is for percussion"), 0);
  if (name.size() == 1 && (name == "r" || name == "f" || (name[0] >= '1' && name[0] <= '9'))) {
    if (!harmony.chord) Fail("\"" + name + "\" is a chord's tone, but there is no chord here");
    const Chord& chord = *harmony.chord;
    // The bass, not the root: in C/G this is a G.
    if (name == "r") return NextUp(harmony.from, chord.bass);
    // The third tone listed in ReadChord is the fifth. The kind "5" has only two tones, and there
    // it is the last.
    if (name == "f") return NextUp(harmony.from, chord.tones[std::min<size_t>(2, chord.tones.size() - 1)]);
    return ChordTone(chord, harmony.from, name[0] - '0');
  }
  return ReadPitch(name);
}

}  // namespace

// `beats` is both the start of the next bar and the length so far, so it grows after each bar that
// has been divided. Text ending right at a "|" has no further bar, but a blank after that "|" is
// an empty bar and fails.
void Track::Add(const std::string& text, double beatsPerBar, int line) {
  size_t old = symbols.size();
  std::istringstream in(text);
  for (std::string bar; std::getline(in, bar, '|'); beats += beatsPerBar)
    Divide(bar, beats, beatsPerBar, symbols);
  // Only the new symbols get this line. One from before that a dot has lengthened keeps its own.
  for (size_t i = old; i < symbols.size(); i++) symbols[i].line = line;
}

// `next` must be a different track, as appending may move the symbols that the loop walks over.
// `beats` grows last because it is the offset of all the added symbols.
void Track::Add(const Track& next) {
  for (const Symbol& symbol : next.symbols) {
    symbols.push_back(symbol);
    symbols.back().start += beats;
  }
  beats += next.beats;
}

void Track::RepeatTo(double wantedBeats) {
  double times = wantedBeats / beats;
  if (std::abs(times - std::round(times)) > 1e-6)
    Fail("these bars don't fit into the tune a whole number of times");
  // Taken before the loop, since the list grows in it. To fill 16 beats, a track of 4 is copied
  // three times, moved by 4, 8 and 12 beats.
  size_t count = symbols.size();
  for (int again = 1; again < std::round(times); again++) {
    for (size_t i = 0; i < count; i++) {
      symbols.push_back(symbols[i]);
      symbols.back().start += again * beats;
    }
  }
  beats = wantedBeats;
}

Chord ReadChord(const std::string& name) {
  // Semitones above the root. A ninth is written as 2, because tones have no octave. The order
  // matters to "f", which takes the third of them.
  static const std::map<std::string, std::vector<int>> kinds = {
      {"", {0, 4, 7}},          {"m", {0, 3, 7}},           {"7", {0, 4, 7, 10}},     {"m7", {0, 3, 7, 10}},
      {"maj7", {0, 4, 7, 11}},  {"6", {0, 4, 7, 9}},        {"m6", {0, 3, 7, 9}},     {"dim", {0, 3, 6}},
      {"dim7", {0, 3, 6, 9}},   {"m7b5", {0, 3, 6, 10}},    {"sus4", {0, 5, 7}},      {"sus2", {0, 2, 7}},
      {"7sus4", {0, 5, 7, 10}}, {"add9", {0, 4, 7, 2}},     {"madd9", {0, 3, 7, 2}},  {"aug", {0, 4, 8}},
      {"9", {0, 4, 7, 10, 2}},  {"maj9", {0, 4, 7, 11, 2}}, {"m9", {0, 3, 7, 10, 2}}, {"5", {0, 7}}};
  size_t at = 0, slash = name.find('/');
  Chord chord;
  chord.root = chord.bass = ReadLetter(name, at);
  // In "Am7/G" the letter ends at 1 and the slash is at 3, which leaves "m7". Without a slash, the
  // rest of the name is the kind.
  auto kind = kinds.find(name.substr(at, slash == std::string::npos ? slash : slash - at));
  if (chord.root < 0 || kind == kinds.end()) Fail("\"" + name + "\" is no chord");
  for (int step : kind->second) chord.tones.push_back((chord.root + step) % 12);
  if (slash != std::string::npos) {
    // Starts after the slash and is moved past the letter, so anything left over shows as `slash`
    // not being at the end. The bass isn't added to the tones.
    chord.bass = ReadLetter(name, ++slash);
    if (chord.bass < 0 || slash != name.size()) Fail("\"" + name + "\" is no chord");
  }
  return chord;
}

// The word must not be empty, and rests must be sorted out before: "_" fails here as no note.
Stroke ReadStroke(const std::string& word, const Harmony& harmony) {
  Stroke stroke{{}, 0.75f};
  std::string text = word;
  if (text.back() == '!') stroke.force = 1;
  if (text.back() == '?') stroke.force = 0.5f;
  // The force differs from 0.75 only if a mark was found, which is then cut off.
  if (stroke.force != 0.75f) text.pop_back();
  std::istringstream in(text);
  for (std::string name; std::getline(in, name, '+');) {
    float octaves = 0;
    // These marks belong to one name, not to the whole stroke: "C4+E4'" raises only the E.
    for (; !name.empty() && (name.back() == '\'' || name.back() == ','); name.pop_back())
      octaves += name.back() == '\'' ? 1 : -1;
    stroke.pitches.push_back(ReadVoice(name, harmony) + 12 * octaves);
  }
  if (stroke.pitches.empty()) Fail("\"" + word + "\" is no note");
  return stroke;
}

float ReadPitch(const std::string& name) {
  size_t at = 0;
  int step = ReadLetter(name, at);
  if (step < 0 || at + 1 != name.size() || name[at] < '0' || name[at] > '9')
    Fail("\"" + name + "\" is no note");
  // Cb4 lies below C4 and B#4 above B4, whatever their keys are called.
  int octave =
      name[at] - '0' + (step == 11 && name[0] == 'C' ? -1 : 0) + (step == 0 && name[0] == 'B' ? 1 : 0);
  // Cb4 is 12 * (3 + 1) + 11 = 59, one below C4.
  return float(12 * (octave + 1) + step);
}

float ReadNumber(const std::string& text) {
  float value = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // The whole text must be used up, so "3x" fails. from_chars also accepts "inf" and "nan", which
  // are refused here.
  if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(value))
    Fail("\"" + text + "\" is no number");
  return value;
}

float ReadPitchOrHertz(const std::string& text) {
  if (!text.empty() && text[0] >= 'A' && text[0] <= 'G') return ReadPitch(text);
  float hertz = ReadNumber(text);
  if (hertz < 10 || hertz > 20000) Fail("\"" + text + "\" Hz can't be heard");
  // On the same scale as ReadPitch: 440 Hz is 69, and 880 Hz is 81.
  return 69 + 12 * std::log2(hertz / 440);
}

Curve ReadCurve(const std::string& text, float length, float (*read)(const std::string&)) {
  Curve curve;
  std::vector<std::string> words = Words(text);
  if (words.empty()) Fail("a value is missing");
  for (const std::string& word : words) {
    size_t split = word.find('@');
    // -1 marks a time to be filled in below.
    float time = split == std::string::npos ? -1 : ReadNumber(word.substr(split + 1));
    curve.points.push_back({time, read(word.substr(0, split))});
  }
  std::vector<Curve::Point>& points = curve.points;
  if (points.front().time < 0) points.front().time = 0;
  // If the first point lies beyond `length`, the last one joins it there rather than coming before
  // it.
  if (points.back().time < 0) points.back().time = std::max(length, points.front().time);
  // `next` is the nearest point from `i` on with a known time; the last one has one by now, so the
  // search ends. With times 0, ?, ?, 3 the second becomes 0 + 3 / 3 = 1 and the third 1 + 2 / 2 =
  // 2.
  for (size_t i = 1, next = 1; i < points.size(); i++) {
    while (next < i || points[next].time < 0) next++;
    float before = points[i - 1].time;
    if (points[i].time < 0) points[i].time = before + (points[next].time - before) / (next - i + 1);
    // Equal times are allowed, and make the curve's points lie at one moment.
    if (points[i].time < before) Fail("\"" + words[i] + "\" lies before \"" + words[i - 1] + "\"");
  }
  return curve;
}

}  // namespace synth
