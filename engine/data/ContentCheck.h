#pragma once

namespace engine {

class Resources;

/// Loads every template, scene and other JSON asset in the content folders, so that all errors in them are
/// logged. Skips files that lie directly in a content folder, and its "art", "bundles" and "data" folders.
void CheckContent(Resources& resources);

}  // namespace engine
