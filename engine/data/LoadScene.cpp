/*
 * Turns a scene file, loaded as a template, into nodes of the running scene, in place of its
 * present content or in addition to it.
 */
#include "engine/data/LoadScene.h"

#include "engine/core/Engine.h"
#include "engine/data/Instantiate.h"
#include "engine/data/Resources.h"

namespace engine {

namespace {

bool Load(std::string_view name, bool isReplacing) {
    Engine& engine = Engine::Current();
    Resources& resources = engine.Get<Resources>();
    const TemplatePtr content = resources.Load<Template>("scenes/" + std::string(name));
    if (!content) return false;
    // The template is shared, so the scene gets nodes of its own.
    const std::unique_ptr<Node> group = CopyNode(content->Root(), resources.Types());
    // Cleared only now, so that a failed load leaves the old scene in place.
    if (isReplacing) engine.GetScene().Clear();
    engine.GetScene().AddChildrenOf(*group);
    return true;
}

}  // namespace

bool LoadScene(std::string_view name) {
    return Load(name, true);
}

bool AddScene(std::string_view name) {
    return Load(name, false);
}

}  // namespace engine
