#pragma once
// Writes a WAV file of 16-bit stereo samples, bit by bit.
#include <cstdio>
#include <memory>
#include <string>

namespace engine {

class WavWriter {
 public:
  // Throws std::runtime_error when it can't be written.
  WavWriter(const std::string& path, int rate);
  ~WavWriter();
  void Write(const float* samples, int frames);

 private:
  void WriteHeader();
  struct Closer {
    void operator()(FILE* file) const { std::fclose(file); }
  };
  std::unique_ptr<FILE, Closer> file_;
  int rate_;
  uint32_t bytes_ = 0;
};

}  // namespace engine
