// tune FILE.tune OUT.ogg: renders one written score.
#include <cstdio>
#include <exception>
#include <fstream>

#include "tools/synth/Tune.h"

int main(int count, char** words) {
  if (count != 3) {
    std::fprintf(stderr, "usage: tune FILE.tune OUT.ogg\n");
    return 2;
  }
  try {
    // Rendering comes before the output is opened, so a faulty score leaves an existing file
    // untouched.
    std::string ogg = synth::RenderTune(words[1]);
    std::ofstream out(words[2], std::ios::binary);
    // Flushes now so that the check below sees late write errors, which the destructor would
    // swallow.
    out.write(ogg.data(), std::streamsize(ogg.size())).flush();
    if (!out) throw std::runtime_error(words[2] + std::string(": can't be written"));
  } catch (const std::exception& e) {
    std::fprintf(stderr, "%s\n", e.what());
    return 1;
  }
}
