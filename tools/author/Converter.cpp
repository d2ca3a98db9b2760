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

// To be raised when the same source gives something else.
static constexpr char kVersion[] = "1";

void Converter::Run() {
  std::filesystem::create_directories(cache_);
  std::atomic<size_t> next{0};
  auto work = [&] {
    for (size_t i; (i = next++) < jobs_.size();) {
      try {
        Convert(jobs_[i]);
      } catch (const std::exception& e) {
        jobs_[i].fault = e.what();
      }
    }
  };
  std::vector<std::thread> threads;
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
      text = text.substr(std::min(text.size(), text.find(' ', file.size()) + 1));
    }
    catalog_.problems.Add(job.source->path, line, text);
  }
}

void Converter::Convert(Job& job) const {
  std::string path = catalog_.Folder() + "/" + job.source->path, source = ReadWholeFile(path);
  std::string_view ending = ContentPath::Ending(path);
  if (ending != ".svg" && ending != ".tune") {
    job.result.bytes = std::move(source);
    return;
  }
  std::string cached = cache_ + "/" + HashOf(source + kVersion + std::to_string(job.scale)).ToText();
  float& scale = job.result.scale;
  std::string& bytes = job.result.bytes;
  if (std::filesystem::exists(cached)) {
    bytes = ReadWholeFile(cached);
    std::memcpy(&scale, bytes.data(), sizeof(scale));
    bytes.erase(0, sizeof(scale));
    return;
  }
  if (ending == ".svg") {
    Picture picture = DrawSvg(path, job.scale);
    bytes = std::move(picture.file), scale = picture.scale;
  } else {
    bytes = synth::RenderTune(path);
  }
  WriteWholeFile(cached, std::string(reinterpret_cast<const char*>(&scale), sizeof(scale)) + bytes);
}

}  // namespace author
