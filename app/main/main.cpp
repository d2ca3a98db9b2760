// The program.
#include "app/types/TheApp.h"

// The exit code is whatever engine::Play returns.
int main(int argc, char** argv) { return engine::Play(argc, argv, TheApp()); }
