// Linked into every program of a sanitized build: what the graphics driver leaks is not ours to report.

// Libraries stay loaded to the end, so that the report can name them.
extern "C" int dlclose(void*) { return 0; }

extern "C" const char* __lsan_default_suppressions() {
  return "leak:libLLVM\nleak:_dri.so\nleak:libgallium\nleak:libEGL\nleak:libGL\nleak:libglapi\nleak:"
         "libfontconfig\n";
}
extern "C" const char* __asan_default_options() { return "print_suppressions=0"; }
