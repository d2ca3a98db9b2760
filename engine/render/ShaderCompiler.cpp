/*
 * Walks the loaded libraries and gives the read-only pages of those with "libLLVM" in their path
 * back to the kernel, which reads them from the file again at the next touch.
 */
#include "engine/render/ShaderCompiler.h"

#include <link.h>
#include <sys/mman.h>
#include <unistd.h>

#include <string_view>

namespace engine {

static int LetGo(dl_phdr_info* library, size_t, void*) {
  if (std::string_view(library->dlpi_name).find("libLLVM") == std::string_view::npos) return 0;
  const auto page = static_cast<uintptr_t>(sysconf(_SC_PAGESIZE));
  for (int i = 0; i < library->dlpi_phnum; ++i) {
    const ElfW(Phdr)& part = library->dlpi_phdr[i];
    if (part.p_type != PT_LOAD || (part.p_flags & PF_W)) continue;  // what was written exists only in memory
    // madvise wants a start on a page boundary: with pages of 4096, 0x5234 becomes 0x5000.
    const uintptr_t start = (library->dlpi_addr + part.p_vaddr) & ~(page - 1);
    const uintptr_t end = library->dlpi_addr + part.p_vaddr + part.p_memsz;
    madvise(reinterpret_cast<void*>(start), end - start, MADV_DONTNEED);
  }
  return 0;
}

void LetGoOfShaderCompiler() { dl_iterate_phdr(&LetGo, nullptr); }

}  // namespace engine
