#pragma once

#include <memory>
#include <string>

#include "engine/core/Node.h"
#include "engine/data/Resources.h"

namespace engine {

/// A sleeping tree of nodes, read from a file of the content, to be copied into the scene. The README of the
/// content folder describes the format.
class Template {
public:
    Template(std::string path, std::unique_ptr<Node> root) : _path(std::move(path)), _root(std::move(root)) {}

    const std::string& Path() const { return _path; }
    const Node& Root() const { return *_root; }

private:
    std::string _path;
    std::unique_ptr<Node> _root;
};

using TemplatePtr = std::shared_ptr<const Template>;

Loader<Template> TemplateLoader(Resources& resources);

}  // namespace engine
