/*
 * Registers the style's fields under their names in data, reads a style from JSON and extracts the
 * part that text layout needs.
 */
#include "engine/canvas/LabelStyle.h"

namespace engine {

void LabelStyle::Describe(Descriptor<LabelStyle>& d) {
    d.Field("face", &LabelStyle::face);
    d.Field("size", &LabelStyle::size);
    d.Field("color", &LabelStyle::color);
    d.Field("shade", &LabelStyle::shade);
    d.Field("outline", &LabelStyle::outline);
    d.Field("outlineColor", &LabelStyle::outlineColor);
    d.Field("edge", &LabelStyle::edge);
    d.Field("edgeColor", &LabelStyle::edgeColor);
    d.Field("shadow", &LabelStyle::shadow);
    d.Field("shadowColor", &LabelStyle::shadowColor);
    d.Field("letterSpacing", &LabelStyle::letterSpacing);
    d.Field("lineSpacing", &LabelStyle::lineSpacing);
}

void Codec<LabelStyle>::Read(LabelStyle& value, const Json& json, DataReader& reader) {
    const Json* const fields = reader.Constant(json, Json::Kind::Object);
    if (!fields) return;
    // If the fields come from elsewhere than the given JSON, they replace the whole style,
    // starting from the defaults. Otherwise, fields that aren't listed keep their current values.
    if (fields != &json) value = {};
    reader.ReadFields(*fields, &value, TypeOf<LabelStyle>());
}

TextStyle LabelStyle::Shape() const {
    TextStyle shape;
    shape.face = face;
    shape.size = size;
    shape.letterSpacing = letterSpacing;
    shape.lineSpacing = lineSpacing;
    shape.outline = outline;
    shape.edge = edge;
    shape.shadow = shadow > 0;
    // The offset points down, so a shadow of 3 becomes {0, -3}.
    shape.shadowOffset = {0, -shadow};
    return shape;
}

}  // namespace engine
