#pragma once

namespace engine {

class Resources;

/// Loads every template, scene and described asset of the content folders, so that whatever is wrong is
/// reported. Files directly in such a folder and those below its "art", "bundles" and "data" are none of
/// these.
void CheckContent(Resources& resources);

}  // namespace engine
