/*
 * Opens videos through a decoder library that is loaded at run time from the program's own folder.
 * Callers see just the VideoFile interface.
 */
#include "engine/video/VideoFile.h"

#include <dlfcn.h>

#include <filesystem>
#include <stdexcept>

namespace engine {

namespace {

using Opener = VideoFile* (*)(std::shared_ptr<const std::string>, const std::string&);

// The decoder's library lies beside the program, and stays open.
Opener Load() {
  auto library = std::filesystem::read_symlink("/proc/self/exe").replace_filename("libvideo_decoder.so");
  void* decoder = dlopen(library.c_str(), RTLD_NOW | RTLD_LOCAL);
  void* opener = decoder ? dlsym(decoder, "OpenVideoFile") : nullptr;
  if (!opener) throw std::runtime_error(std::string("Videos can't be played: ") + dlerror());
  return reinterpret_cast<Opener>(opener);
}

}  // namespace

std::unique_ptr<VideoFile> VideoFile::Open(std::shared_ptr<const std::string> bytes,
                                           const std::string& path) {
  // Loaded on the first call and then kept. If Load() throws, the static stays unset and the next
  // call tries again.
  static const Opener open = Load();
  return std::unique_ptr<VideoFile>(open(std::move(bytes), path));
}

}  // namespace engine
