#pragma once
#include <string>

class Component;
class Fields;

// For whoever hunts a fault: what an object describes, a line a field, three levels deep.

std::string ObjectToString(const Component& component);
// Of a plain record: GetFields(0, "", Fields::Of<CF4>(), &row)
std::string GetFields(int depth, const std::string& space, const Fields& fields, const void* object);
