#pragma once

namespace engine {

class Resources;

/// Loads every template, scene and other JSON asset in the content folders, so that all errors in them are
/// logged. Skips the files directly in such a folder and those in its "art", "bundles" and "data" folders.
void CheckContent(Resources& resources);

}  // namespace engine
