/*
 * Converts the jobs that Ask has queued on several threads and keeps what came out in a cache
 * folder, under a hash of what went in. Run hands out the jobs through one shared counter; Convert
 * takes a job's bytes from the source, from the cache or from its make function, which Prepare
 * sets up for pictures and tunes. Ask must be done before Run, since results point into the list
 * of jobs.
 */
#include "tools/author/Converter.h"

#include <atomic>
#include <cstring>
#include <filesystem>
#include <thread>

#include "engine/content/ContentPath.h"
#include "engine/core/Text.h"
#include "tools/author/PackWriter.h"
#include "tools/author/Picture.h"
#include "tools/author/WholeFile.h"
#include "tools/synth/Tune.h"

namespace author {

using engine::ContentPath;
using engine::Format;

// To be raised when the same source gives something else. Scores and pictures have their own, so that each is
// kept when the others change.
static constexpr char kVersion[] = "2", kSoundVersion[] = " sounds 3", kPictureVersion[] = " pictures 2 ";

void Converter::Run() {
  std::filesystem::create_directories(cache_);
  std::atomic<size_t> next{0};
  auto work = [&] {
    for (size_t i; (i = next++) < jobs_.size();) {
      // An exception that left a thread would end the program. It waits in the job instead, so
      // that after the join one thread reports the faults in the order of the jobs.
      try {
        Convert(jobs_[i]);
      } catch (const std::exception& e) {
        jobs_[i].fault = e.what();
      }
    }
  };
  std::vector<std::thread> threads;
  // Starts at 1 because this thread works too; it works alone when the number of cores is unknown
  // and given as 0.
  for (unsigned i = 1; i < std::thread::hardware_concurrency(); ++i) threads.emplace_back(work);
  work();
  for (std::thread& thread : threads) thread.join();
  for (const Job& job : jobs_) {
    results_.emplace(job.source, &job.result);
    if (job.fault.empty()) continue;
    // "FILE:12: ..." says the line itself.
    std::string text = job.fault, file = catalog_.Folder() + "/" + job.source->path + ":";
    int line = 0;
    if (text.starts_with(file)) {
      line = std::atoi(text.c_str() + file.size());
      // When there is no space, npos + 1 is 0 and the text stays whole.
      text = text.substr(std::min(text.size(), text.find(' ', file.size()) + 1));
    }
    catalog_.problems.Add(job.source->path, line, text);
  }
}

bool Converter::Prepare(Job& job) const {
  if (job.source->made) {
    job.input = *job.source->made;
    return false;
  }
  std::string path = catalog_.Folder() + "/" + job.source->path;
  job.input = ReadWholeFile(path);
  if (job.source->kind == Source::Kind::kPicture) {
    const PictureSettings& settings = pictures_.Of(*job.source);
    job.input += kPictureVersion;
    job.input += Format("{0} {1} {2}", settings.scale, static_cast<int>(settings.filter),
                        static_cast<int>(settings.wrap));
    job.make = [&job, &settings, path] {
      Picture picture = ReadPicture(path, settings);
      job.result.scale = picture.scale;
      return std::move(picture.file);
    };
  } else if (ContentPath::Ending(path) == ".tune") {
    job.input += kSoundVersion;
    job.make = [path] { return synth::RenderTune(path); };
  }
  return job.make != nullptr;
}

void Converter::Convert(Job& job) const {
  // Refers to the job's own field, so the scale that make sets is the one written in front of the
  // bytes in the cache.
  float& scale = job.result.scale;
  std::string& bytes = job.result.bytes;
  if (!job.make && !Prepare(job)) {
    bytes = std::move(job.input);
    return;
  }
  std::string cached = cache_ + "/" + HashOf(job.input + kVersion).ToText();
  if (std::filesystem::exists(cached)) {
    bytes = ReadWholeFile(cached);
    std::error_code gone;
    // Marks the cached file as used; a failure lands in the error code and is ignored.
    std::filesystem::last_write_time(cached, std::filesystem::file_time_type::clock::now(), gone);
    std::memcpy(&scale, bytes.data(), sizeof(scale));
    bytes.erase(0, sizeof(scale));
    return;
  }
  bytes = job.make();
  WriteWholeFile(cached, std::string(reinterpret_cast<const char*>(&scale), sizeof(scale)) + bytes);
}

}  // namespace author
