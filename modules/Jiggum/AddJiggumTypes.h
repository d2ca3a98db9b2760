/*
 * Declares the call that registers this module's types by name.
 */
#pragma once
namespace Jiggum {
void AddTypes();
}
