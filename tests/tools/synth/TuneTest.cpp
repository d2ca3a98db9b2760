/*
 * Writes short scores to a temporary file, renders them to Ogg Vorbis in memory and checks either
 * the error or the sound. Render does the writing and rendering, and Decode turns the bytes back
 * into samples of one channel at 44100 a second. The tests on sound then compare lengths, energy,
 * sign changes and peaks instead of exact samples, because the coding is lossy.
 */
#include <gtest/gtest.h>
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <filesystem>
#include <fstream>

#include "tools/synth/Tune.h"

namespace {

class Tune : public testing::Test {
 protected:
  ~Tune() override { std::filesystem::remove(path_); }

  std::string Render(const std::string& score) {
    // The stream is a temporary that closes at the end of this statement, so the whole score is on
    // disk before it is read back.
    std::ofstream(path_) << score;
    return synth::RenderTune(path_);
  }

  // The process id keeps tests that run side by side from writing over each other's score.
  std::string path_ = testing::TempDir() + "synth_test_" + std::to_string(getpid()) + ".tune";
};

// Lets vorbisfile read from a string as from a file. It only refers to the string, which has to
// outlive it.
struct Source {
  const std::string& bytes;
  size_t at = 0;

  static size_t Read(void* to, size_t size, size_t count, void* self) {
    Source& source = *static_cast<Source*>(self);
    // Never more than what is left. At the end this gives 0, which the decoder takes as the end of
    // the stream.
    size_t bytes = std::min(size * count, source.bytes.size() - source.at);
    std::memcpy(to, source.bytes.data() + source.at, bytes);
    source.at += bytes;
    return bytes / size;
  }
};

// The left channel.
std::vector<float> Decode(const std::string& ogg) {
  Source source{ogg};
  OggVorbis_File file;
  // Without functions to seek and tell, the stream is read once from front to back; there is
  // nothing to close either.
  EXPECT_EQ(ov_open_callbacks(&source, &file, nullptr, 0, {Source::Read, nullptr, nullptr, nullptr}), 0);
  std::vector<float> samples;
  float** channels;
  // The count is for one channel. It is 0 at the end and negative on an error, and both end the
  // loop, so a broken stream shows up as too few samples. The buffer belongs to the decoder, hence
  // the copy.
  for (long count; (count = ov_read_float(&file, &channels, 4096, nullptr)) > 0;)
    samples.insert(samples.end(), channels[0], channels[0] + count);
  ov_clear(&file);
  return samples;
}

TEST_F(Tune, BadScoresNameTheirLine) {
  struct {
    const char *score, *error;
  } cases[] = {
      {"tempo: 100\nspeed: 3\n", ":2: \"speed\" is not known here"},
      {"tempo: fast\n", ":1: \"fast\" is no number"},
      {"tempo: 0\n", ":1: tempo must lie between"},
      {"tempo: [\n", ":2: "},
      {"tempo: 100\n", ":1: there is nothing to play"},
      {"parts:\n  - instrument: tuba\n    notes: C4\n", ":2: a part needs an instrument"},
      {"parts:\n  - instrument: hum\n    notes:\n      - C4 | D4\n      - E4 | H4\n",
       ":5: \"H4\" is no note"},
      {"parts:\n  - instrument: hum\n    notes: C4 | (D4 E4\n", ":3: \"(\" without"},
      {"parts:\n  - instrument: hum\n    notes: C4 | | D4\n", ":3: a bar is empty"},
      {"parts:\n  - instrument: hum\n    notes: 1 2\n", ":3: \"1\" is a chord's tone"},
      {"chords: C | Xm\nparts:\n  - instrument: hum\n    notes: C4\n", ":1: \"Xm\" is no chord"},
      {"chords: C | F | G\nparts:\n  - instrument: hum\n    notes: C4 | D4\n", ":4: these bars don't fit"},
      {"loop: yes\nsounds:\n  - wave: sine\n    pitch: C4\n", ":1: a loop needs bars"},
      {"sounds:\n  - wave: sine\n", ":2: expected values for pitch"},
      {"sounds:\n  - wave: voice\n    pitch: C4\n    vowel: q\n", ":4: \"q\" is no vowel"},
      {"sounds:\n  - wave: sine\n    pitch: 300@0.2 400@0.1\n", ":3: \"400@0.1\" lies before"},
      {"sounds:\n  - say: HEL-qo\n", ":2: \"qo\" can't be said"},
      {"form: A B\nchords: C\nparts: []\n", ":1: a form needs chords"},
      {"form: A B\nchords: {A: C}\nparts: []\n", ":2: section B has no chords"},
      {"form: A\nchords: {A: C}\nparts:\n  - instrument: hum\n    notes: {A: C4, C: D4}\n",
       ":5: the form has no section C"},
  };
  for (auto& [score, error] : cases) {
    try {
      Render(score);
      // Reached only if the score was accepted, which is the failure here.
      ADD_FAILURE() << score;
    } catch (const std::runtime_error& e) {
      // Searching backwards from position 0 can only match at the start, so the message must begin
      // with path and line but may go on after the expected words.
      EXPECT_EQ(std::string(e.what()).rfind(path_ + error, 0), 0u) << e.what();
    }
  }
  EXPECT_THROW(synth::RenderTune("no such.tune"), std::runtime_error);
}

TEST_F(Tune, LoopsWithoutAClick) {
  // The last note and the room ring far past the end.
  std::string score =
      "loop: yes\ntempo: 130\nroom: 0.5\nparts:\n"
      "  - {instrument: glockenspiel, notes: _ E5 G5 C5 | _ _ _ (_ D5)}\n"
      "  - {instrument: pad, notes: _ C4 . . | . . . . }\n";
  std::string ogg = Render(score);
  // The same score must give the same bytes, so nothing random may get in, not even the stream's
  // serial number.
  EXPECT_EQ(Render(score), ogg);
  std::vector<float> loop = Decode(ogg);
  // Two bars of four beats at 130 a minute last about 3.69 seconds, or 162831 samples. What rings
  // on after that must not make the loop longer.
  ASSERT_EQ(loop.size(), std::lround(8 * 60 / 130. * 44100));

  // A click is a jump that its neighbours don't explain: compare how far each sample lies off its neighbours'
  // line.
  auto bend = [&](size_t i) {
    size_t n = loop.size();
    return std::abs(loop[(i + n - 1) % n] - 2 * loop[i % n] + loop[(i + 1) % n]);
  };
  float usual = 0, seam = 0;
  // Stops 100 samples before the end to keep the seam out of its own yardstick.
  for (size_t i = loop.size() - 2000; i < loop.size() - 100; i++) usual = std::max(usual, bend(i));
  for (size_t i = loop.size() - 3; i < loop.size() + 3; i++) seam = std::max(seam, bend(i));
  // Both parts begin with a rest, so sound at the very start can only be the ringing carried over
  // from the end.
  EXPECT_GT(std::abs(loop[0]) + std::abs(loop[100]), 0.001f);
  EXPECT_LT(seam, 1.5f * usual);
}

// How loud the samples between two seconds are.
float Power(const std::vector<float>& samples, double from, double to) {
  // A plain sum of squares, not divided by the length: compare spans of equal length, or mind the
  // difference.
  float sum = 0;
  for (size_t i = size_t(from * 44100); i < std::min(samples.size(), size_t(to * 44100)); i++)
    sum += samples[i] * samples[i];
  return sum;
}

TEST_F(Tune, PlaysSectionsInTheOrderOfItsForm) {
  std::vector<float> tune =
      Decode(Render("loop: yes\ntempo: 240\nroom: 0\nform: A B A2\nchords: {A: C | F, B: Am, A2: C}\nparts:\n"
                    "  - {instrument: woodblock, notes: {A: x _ _ _, A2: _}}\n"
                    "  - {instrument: drum, volume: 0.01, notes: {A2: x _ _ _}}\n"));
  // At 240 beats a minute a bar lasts one second. A has two bars, B and A2 one each, which makes
  // four.
  ASSERT_EQ(tune.size(), 4 * 44100u);
  float first = Power(tune, 0, 0.5);
  EXPECT_GT(Power(tune, 1, 1.5), first / 4) << "the second bar of A repeats the first";
  // Compared as a share and not with 0, since the coding can leave faint noise in silence. No room
  // is set, so nothing rings over from A.
  EXPECT_LT(Power(tune, 2, 3), first / 1000) << "nothing is written for B";
  EXPECT_LT(Power(tune, 3, 4), first / 100) << "A2 has lines of its own";
  // The drum at volume 0.01 is still there: A2 is quiet, not empty.
  EXPECT_GT(Power(tune, 3, 4), 0);
}

TEST_F(Tune, SpeaksVowelsAndHisses) {
  std::vector<float> word = Decode(Render("sounds:\n  - {say: \"s:a:\", pitch: 200}\n"));
  auto turns = [&](double from, double to) {
    int count = 0;
    // Adds 1 where two neighbours have opposite signs. It reads one sample past the span, which
    // the length asserted below allows for.
    for (size_t i = size_t(from * 44100); i < size_t(to * 44100); i++) count += word[i] * word[i + 1] < 0;
    return count;
  };
  ASSERT_GT(word.size(), 0.4 * 44100);
  // A hiss crosses zero far more often than a voice; a plain tone of 200 a second would do so
  // about 40 times in this tenth of a second.
  EXPECT_GT(turns(0.05, 0.15), 4 * turns(0.3, 0.4));
  EXPECT_GT(Power(word, 0.3, 0.4), Power(word, 0.05, 0.15)) << "a vowel is louder";
}

TEST_F(Tune, NeverClips) {
  std::string parts = "tempo: 60\nparts:\n";
  // Twelve parts with three tones each strike at once, 36 tones on top of the raised volumes.
  for (int i = 0; i < 12; i++) parts += "  - {instrument: marimba, volume: 4, notes: C3+C4+C5! _ _ _}\n";
  for (const char* kind : {"loop: yes\nvolume: 2\n", "loop: no\nvolume: 2\n"}) {
    std::vector<float> samples = Decode(Render(kind + parts));
    float peak = 0;
    for (float value : samples) peak = std::max(peak, std::abs(value));
    // Turning everything down to almost nothing would also avoid clipping, so a lower bound is
    // needed. Peaks are taken after decoding, as the coding can push them above what went in.
    EXPECT_GT(peak, 0.3f);
    EXPECT_LT(peak, 1);
  }
}

}  // namespace
