#pragma once
// The maps in which the app looks up where its content lies, made of the content itself.
#include "tools/author/Packer.h"

author::PackAdditions Maps();
