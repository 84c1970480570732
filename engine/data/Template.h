#pragma once

#include <memory>
#include <string>

#include "engine/core/Node.h"
#include "engine/data/Resources.h"
#include "engine/data/WidgetParameters.h"

namespace engine {

/// An inactive tree of nodes, read from a content file, that can be copied into the scene. The README of the
/// content folder describes the format.
class Template {
public:
    Template(std::string path, std::unique_ptr<Node> root, WidgetParameters parameters, int size)
        : _path(std::move(path)), _root(std::move(root)), _parameters(std::move(parameters)), _size(size) {}

    const std::string& Path() const { return _path; }
    const Node& Root() const { return *_root; }
    /// The parameters that can be set by templates based on this one.
    const WidgetParameters& Parameters() const { return _parameters; }
    /// The number of nodes, plus one for each use of another template.
    int Size() const { return _size; }

private:
    std::string _path;
    std::unique_ptr<Node> _root;
    WidgetParameters _parameters;
    int _size;
};

using TemplatePtr = std::shared_ptr<const Template>;

FinishLoading<Template> LoadTemplate(Resources& content, const std::string& path);

}  // namespace engine
