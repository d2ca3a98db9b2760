#pragma once
// A video that is decoded ahead, on a thread of its own, from one frame on. Its time counts on when it starts
// again.
#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <string>
#include <thread>

#include "engine/video/VideoFile.h"
#include "engine/video/VideoSound.h"

namespace engine {

class VideoStream {
 public:
  VideoStream(std::shared_ptr<const std::string> bytes, std::string path, int64_t frame, bool loop);
  void SetLoop(bool loop) { loop_ = loop; }

  bool IsReady(bool patient);                      // the first picture is there, or it failed
  std::string Error();                             // empty: none
  const VideoForm& Form() const { return form_; }  // once it is ready
  const std::shared_ptr<VideoSound>& Sound() const { return sound_; }  // none when it has none

  struct Shown {
    VideoPicture picture;
    double time = 0;  // seconds since the stream began
    int turn = 0;     // how often it had started again
  };
  // The last picture whose time has come, once. With patience it waits for one that isn't decoded yet.
  std::optional<Shown> Take(double time, bool patient);
  bool IsOver(double time);  // the last picture was shown long enough

 private:
  void Run(std::stop_token stop, const std::string& path, int64_t frame);
  void Decode(std::stop_token stop, VideoFile& file, int64_t frame);
  void PassSound(VideoFile& file, double begin);
  bool Put(std::stop_token stop, VideoFile& file, double time, int turn);
  bool Due(double time) const { return !coming_.empty() && coming_.front().time <= time; }

  std::shared_ptr<const std::string> bytes_;
  std::mutex access_;
  std::condition_variable_any news_;
  std::atomic<bool> loop_;
  VideoForm form_;
  std::shared_ptr<VideoSound> sound_;
  std::deque<Shown> coming_;
  std::string error_;
  bool ready_ = false;
  std::optional<double> end_;  // no picture comes after this time
  std::jthread thread_;
};

}  // namespace engine
