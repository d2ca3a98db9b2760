/*
 * Decodes a video on its own thread into a short queue of pictures, while its sound goes straight
 * to a VideoSound. Take removes the pictures that are due and so makes room, for which Put waits;
 * both signal through news_. access_ guards the queue, the error, ready_ and end_. The thread
 * fills form_ and sound_ before it sets ready_, so they may be read once IsReady has returned
 * true.
 */
#include "engine/video/VideoStream.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace engine {

// Put stops at this number and a patient Take waits for it, so both have to use the same one: if
// Take wanted more than Put allows, each would wait for the other.
static constexpr size_t kAhead = 4;  // pictures
// A picture at 0.1 is still taken when the caller's clock has added up to 0.09999999.
static constexpr double kEarly =
    1e-4;  // seconds: frames and pictures that fall together do so in spite of rounding

// The thread starts when the other members are built. As thread_ is declared last, it is also
// destroyed first: its destructor asks for a stop and joins while the mutex and the queue still
// exist.
VideoStream::VideoStream(std::shared_ptr<const std::string> bytes, std::string path, int64_t frame, bool loop)
    : bytes_(std::move(bytes)), loop_(loop) {
  thread_ =
      std::jthread([this, path = std::move(path), frame](std::stop_token stop) { Run(stop, path, frame); });
}

// An exception from opening or decoding ends here as the text for Error. ready_ is set on failure,
// too, or a patient IsReady would wait for ever.
void VideoStream::Run(std::stop_token stop, const std::string& path, int64_t frame) {
  std::string error;
  try {
    std::unique_ptr<VideoFile> file = VideoFile::Open(bytes_, path);
    form_ = file->Form();
    if (form_.channels) sound_ = std::make_shared<VideoSound>(form_.channels, form_.rate);
    Decode(stop, *file, frame);
  } catch (const std::exception& e) {
    error = e.what();
  }
  std::lock_guard lock(access_);
  error_ = error;
  ready_ = true;
  // Decode sets no end when it throws or is stopped. Without one a patient Take would go on
  // waiting for pictures that don't come.
  if (!end_) end_ = 0;
  news_.notify_all();
}

// Until the end, or for ever when it loops.
void VideoStream::Decode(std::stop_token stop, VideoFile& file, int64_t frame) {
  // Starting at frame 60 with 30 pictures a second, begin is -2, which puts picture 60 at time 0.
  // If the video has 90 pictures, the turn ends at 1, and picture 0 follows there.
  double begin =
      -static_cast<double>(frame) / form_.frameRate;  // the stream's time at the video's first picture
  file.Seek(frame);
  for (int turn = 0;; ++turn) {
    double end = begin;
    while (file.Next()) {
      double time = begin + static_cast<double>(file.Frame()) / form_.frameRate;
      // Sound goes first, because Put may wait for room in the queue. When a picture can be taken,
      // the sound decoded along with it has been passed on.
      PassSound(file, begin);
      if (!Put(stop, file, time, turn)) return;
      end = time + 1 / form_.frameRate;
    }
    // Sound that was decoded after the last picture still belongs to this turn's begin.
    PassSound(file, begin);
    std::unique_lock lock(access_);
    // A whole turn without a picture wouldn't move the time on, and the loop would spin for ever.
    // The first turn may be empty, since the starting frame can lie behind the last picture. The
    // lock is released as the exception leaves, so Run can take it again.
    if (end <= begin && turn > 0) throw std::runtime_error("This video has no picture.");
    if (!loop_) {
      end_ = end;
      return;
    }
    lock.unlock();
    begin = end;
    file.Seek(0);
  }
}

// After a start in the middle, sound from before that frame gets a negative place. Write leaves it
// out, since written_ begins at 0.
void VideoStream::PassSound(VideoFile& file, double begin) {
  for (const VideoFile::Sound& sound : file.TakeSound())
    sound_->Write(std::llround(begin * form_.rate) + sound.first, sound.channels);
}

// False when nobody wants any more.
bool VideoStream::Put(std::stop_token stop, VideoFile& file, double time, int turn) {
  std::unique_lock lock(access_);
  if (!news_.wait(lock, stop, [this] { return coming_.size() < kAhead; })) return false;
  // Drawing happens without the lock, so Take needn't wait for it. The room found above stays, as
  // this thread alone adds pictures.
  lock.unlock();
  Shown next{{}, time, turn};
  file.Draw(next.picture);
  lock.lock();
  coming_.push_back(std::move(next));
  ready_ = true;
  news_.notify_all();
  return true;
}

bool VideoStream::IsReady(bool patient) {
  std::unique_lock lock(access_);
  if (patient) news_.wait(lock, [this] { return ready_; });
  return ready_;
}
std::string VideoStream::Error() {
  std::lock_guard lock(access_);
  return error_;
}

// Goes through all pictures that are due and keeps the last, so a slow caller skips some. Empty
// means that no new picture is due and the one on show stays.
std::optional<VideoStream::Shown> VideoStream::Take(double time, bool patient) {
  time += kEarly;
  std::optional<Shown> shown;
  std::unique_lock lock(access_);
  for (;;) {
    // With some pictures in hand, the sound of this frame is there, too.
    if (patient) news_.wait(lock, [this] { return coming_.size() >= kAhead || end_; });
    if (!Due(time)) return shown;
    shown = std::move(coming_.front());
    coming_.pop_front();
    news_.notify_all();
  }
}

// end_ lies one picture's length after the last picture's time, so that one gets its full time on
// show.
bool VideoStream::IsOver(double time) {
  std::lock_guard lock(access_);
  return end_ && coming_.empty() && time + kEarly >= *end_;
}

}  // namespace engine
