/*
 * Declares the function through which the Critterdoc types are added.
 */
#pragma once
namespace Critterdoc {
void AddTypes();
}
