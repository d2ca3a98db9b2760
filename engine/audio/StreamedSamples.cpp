/*
 * Holds the decoded pages around the place that is playing, in a fixed set of kPages. The mixer
 * copies from them in Read and tells its place through Expect; on another thread Fill works out
 * the wanted pages and decodes missing ones over those no longer wanted. The two sides agree
 * through atomics alone, so Read never waits and gives silence for a page that isn't there.
 */
#include "engine/audio/StreamedSamples.h"

#include <algorithm>

#include "engine/audio/SampleFormat.h"
#include "engine/audio/SampleLoops.h"

namespace engine {

// The base is initialized first, so it can still ask the decoder before that is moved away.
StreamedSamples::StreamedSamples(std::unique_ptr<VorbisDecoder> decoder)
    : SampleSource(decoder->Channels(), decoder->Rate(), decoder->Frames()), decoder_(std::move(decoder)) {
  // All page memory is allocated here; Read and Decode only write into what exists.
  for (Page& page : pages_)
    for (int c = 0; c < channels; ++c) page.samples[c].resize(kPageFrames);
}

StreamedSamples::Page* StreamedSamples::Find(int64_t number) {
  for (Page& page : pages_)
    if (page.number == number) return &page;
  return nullptr;
}

// A page that is being filled has no number, and one that is being read isn't filled: each side says first
// what it is about to do and then looks at what the other said.
void StreamedSamples::Read(int64_t first, int count, float* left, float* right) {
  while (count > 0) {
    int64_t number = first / kPageFrames;
    // From frame 4000, 400 frames take 96 from page 0 and then 304 from page 1.
    int from = static_cast<int>(first % kPageFrames), run = std::min(count, kPageFrames - from);
    Page* page = Find(number);
    // This relies on the default sequential order of atomics. With a weaker one, both sides could
    // miss what the other has just said.
    if (page) page->inUse = true;
    if (page && page->number == number) {
      UnpackSamples(page->samples[0].data() + from, run, left);
      if (right) UnpackSamples(page->samples[1].data() + from, run, right);
    } else {
      std::fill_n(left, run, 0.0f);
      if (right) std::fill_n(right, run, 0.0f);
    }
    if (page) page->inUse = false;
    first += run;
    left += run;
    count -= run;
    if (right) right += run;
  }
}

void StreamedSamples::Expect(int64_t frame, bool backwards, bool loop) {
  head_ = frame;
  backwards_ = backwards;
  loop_ = loop;
}

// From the one that is playing on, the way that it goes, and last the one that it comes from.
std::vector<int64_t> StreamedSamples::Wanted() const {
  int64_t count = (frames + kPageFrames - 1) / kPageFrames, page = head_ / kPageFrames;
  int64_t step = backwards_ ? -1 : 1, before = page - step;
  if (loop_) before = (before + count) % count;
  std::vector<int64_t> wanted;
  // One page is left for `before`. Forwards from page 5 of a long sound this gives 5 to 23, then
  // 4. A short loop ends when it comes round to its first page.
  while (wanted.size() < kPages - 1 && page >= 0 && page < count) {
    if (std::find(wanted.begin(), wanted.end(), page) != wanted.end()) break;
    wanted.push_back(page);
    page += step;
    if (loop_) page = (page + count) % count;
  }
  if (before >= 0 && before < count) wanted.push_back(before);
  return wanted;
}

void StreamedSamples::Fill(int most) {
  // The decoder has a single position, so only one thread may fill at a time.
  std::lock_guard lock(filling_);
  std::vector<int64_t> wanted = Wanted();
  auto useless = [&wanted](const Page& page) {
    return std::find(wanted.begin(), wanted.end(), page.number) == wanted.end();
  };
  for (int64_t number : wanted) {
    if (Find(number)) continue;
    // Only pages that must be decoded count against `most`, and the one playing comes first.
    if (most-- == 0) return;
    Page* page = std::find_if(pages_, pages_ + kPages, useless);
    if (page == pages_ + kPages) return;
    // From here on Read can't newly find the page. As -1 is never wanted, a page given up in the
    // next line can be chosen again later.
    page->number = -1;
    if (page->inUse) return;  // the next time, then
    Decode(number, *page);
    page->number = number;
  }
}

void StreamedSamples::Decode(int64_t number, Page& page) {
  int64_t first = number * kPageFrames;
  int frame = 0, count = static_cast<int>(std::min<int64_t>(kPageFrames, frames - first));
  decoder_->Seek(first);
  while (frame < count) {
    float** samples;
    int run = decoder_->Read(count - frame, samples);
    if (run == 0) break;
    for (int c = 0; c < channels; ++c) PackSamples(samples[c], run, 1, page.samples[c].data() + frame);
    frame += run;
  }
  // Clears what an earlier use left behind, after the sound's end or when the decoder stops early.
  // Of 10000 frames the last page holds 1808, followed by 2288 zeros.
  for (int c = 0; c < channels; ++c) std::fill(page.samples[c].begin() + frame, page.samples[c].end(), 0);
}

}  // namespace engine
