/*
 * Writes the fields that a component describes as indented text. ObjectToString starts at depth 0,
 * FieldsOf lets a component list its fields, and GetFields writes them and goes down into records
 * directly and into other components through FieldsOf. The depth passed along limits this
 * recursion.
 */
#include "foundation/core/ObjectDump.h"

#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"

#include <fmt/format.h>

namespace {

using Kind = FieldType::Kind;
constexpr const char* FIELD_SPACE = "    ";
constexpr int MAX_DEPTH = 3; // also ends the walk of components that point at each other

std::string ValueText(const FieldType& type, const void* value) {
    if (type.kind == Kind::Record) return "record";
    if (type.kind == Kind::Map) return fmt::format("{} entries", type.count(value));
    // Kinds with a getter are asked for their object first, so an empty reference reads "NULL";
    // the others go straight to FieldText.
    return type.get && !type.get(value) ? "NULL" : FieldText(type, value);
}

std::string Line(const std::string& space, const Field& field, const void* object) {
    return fmt::format("{}{} - {}\n", space, field.name, ValueText(*field.type, field.In(object)));
}

std::string Elements(const std::string& space, const FieldType& type, const void* list) {
    std::string text;
    for (size_t i = 0; i < type.count(list); ++i) {
        text += fmt::format("{}Element {}\n", space, i + 1);
        // Each field of an element gets just its line: a record inside a list element shows as
        // "record" and isn't opened. The cast is there because `at` wants a mutable pointer; the
        // list is only read.
        for (const Field& field : type.element->fields().List())
            text += Line(space + FIELD_SPACE, field, type.at(const_cast<void*>(list), i));
    }
    return text;
}

std::string FieldsOf(int depth, const std::string& space, const Component& component) {
    Fields fields(&component);
    const_cast<Component&>(component).Describe(fields); // it only lists them
    return GetFields(depth, space, fields, &component);
}

} // namespace

std::string GetFields(int depth, const std::string& space, const Fields& fields, const void* object) {
    std::string text;
    for (const Field& field : fields.List()) {
        const FieldType& type = *field.type;
        const void* value = field.In(object);
        // The kind is tested first, as the element type is looked at only for lists.
        const bool rows = type.kind == Kind::List && type.element->kind == Kind::Record; // plain values share one line
        text += rows ? Elements(space, type, value) : Line(space, field, object);
        // Stands after the field's own line, so the deepest level is still written. Depths 0, 1
        // and 2 appear; at 2 the test is 3 >= 3 and nothing below is opened.
        if (depth + 1 >= MAX_DEPTH) continue;
        if (type.kind == Kind::Record) text += GetFields(depth + 1, space + FIELD_SPACE, type.fields(), value);
        if (type.kind == Kind::Component)
            if (auto* other = dynamic_cast<Component*>(type.get(value))) text += FieldsOf(depth + 1, space + FIELD_SPACE, *other);
    }
    return text;
}

std::string ObjectToString(const Component& component) {
    return fmt::format("<b>{}</b>\n\nVariables:\n{}", component.Label(), FieldsOf(0, "  ", component));
}
