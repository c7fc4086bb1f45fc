/*
 * Turns comparisons of pairs into one drawing order. Sort2DEntities numbers the entities, puts
 * into each one's group those that stand behind it, drops edges that close short cycles among
 * points, and lets Emit append an entity once its group has been walked. An id less one is the
 * index into the bit rows and the visited flags. RemoveDepInGroup and RemoveDepList work on the
 * same groups, which stay filled after a sort.
 */
#include "ui/looks/Ym2DSortEntityManager.h"

#include <algorithm>

namespace {

// Who is behind whom: a row of bits for each entity.
class Relation {
public:
    explicit Relation(std::size_t count) : m_Words((count + 63) / 64), m_Bits(count * m_Words) {}
    // For column 70 this is word 1 of the row, bit 6. The one must be 64 bits wide, or shifts past
    // 31 would be undefined.
    void Set(std::size_t row, std::size_t column) { m_Bits[row * m_Words + column / 64] |= 1ull << column % 64; }
    bool Share(std::size_t row, const Relation& other, std::size_t otherRow) const {
        for (std::size_t i = 0; i < m_Words; ++i)
            if (m_Bits[row * m_Words + i] & other.m_Bits[otherRow * m_Words + i]) return true;
        return false;
    }

private:
    std::size_t m_Words;
    std::vector<std::uint64_t> m_Bits;
};

// Depth first. The mark is set before the descent, so a cycle ends at the entity where it began
// instead of recursing for ever.
void Emit(Ym2DSortEntity& entity, std::vector<bool>& visited, std::vector<Ym2DSortEntity*>& sorted) {
    if (visited[entity.id - 1]) return;
    visited[entity.id - 1] = true;
    for (auto* before : entity.group) Emit(*before, visited, sorted);
    sorted.push_back(&entity);
}

} // namespace

void Sort2DEntities(std::vector<Ym2DSortEntity*>& entities, bool withSelf) {
    // A nonzero id means "already listed" below, so those of an earlier sort must go first.
    for (auto* entity : entities) entity->id = 0;
    std::erase_if(entities, [number = 0](auto* entity) mutable { // one that is listed twice counts once
        if (entity->id) return true;
        entity->id = ++number;
        return false;
    });
    std::size_t count = entities.size();
    for (auto* entity : entities) {
        entity->SetUpdateStart();
        entity->group.clear();
    }

    Relation behind(count), front(count);
    auto put = [&](std::size_t back, std::size_t over) {
        entities[over]->group.push_back(entities[back]);
        behind.Set(over, back);
        front.Set(back, over);
    };
    for (std::size_t i = 0; i < count; ++i) {
        Ym2DSortEntity& one = *entities[i];
        // Without an area it gets no edges, but it still comes out at its turn in the last loop.
        if (!one.HasArea()) continue;
        if (withSelf) put(i, i);
        for (std::size_t k = i + 1; k < count; ++k) {
            Ym2DSortEntity& other = *entities[k];
            if (!other.HasArea() || !one.Area().Touches(other.Area())) continue;
            // Both ways are asked, since both may be negative. Two such points 0 and 1 are then in
            // each other's group: Emit(0) goes to 1 first, giving 1, 0. With `withSelf` the check
            // for cycles drops both edges, giving 0, 1.
            if (Ym2DSortEntity::SortEntity(one, other) < 0) put(i, k);
            if (Ym2DSortEntity::SortEntity(other, one) < 0) put(k, i);
        }
    }

    // Among points, an edge goes when it closes a cycle of three.
    for (auto* entity : entities) {
        // True when some x is in front of this entity and behind `before`. The bits aren't changed
        // as edges go, so the result doesn't depend on the order of the loop.
        auto closes = [&](auto* before) { return !before->IsLine() && front.Share(entity->id - 1, behind, before->id - 1); };
        if (!entity->IsLine()) std::erase_if(entity->group, closes);
    }

    std::vector<bool> visited(count);
    std::vector<Ym2DSortEntity*> sorted;
    sorted.reserve(count);
    for (auto* entity : entities) Emit(*entity, visited, sorted);
    entities = std::move(sorted);
}

void RemoveDepList(const std::vector<Ym2DSortEntity*>& path) {
    if (path.size() < 2) return;
    // Finds where the last entity came before: in A B C D B the cycle starts at index 1.
    std::size_t start = path.size() - 2;
    while (start > 0 && path[start] != path.back()) --start;
    auto weakness = [&](std::size_t i) {
        // Pairs compare the flag first, so an edge between points beats one at a line. For points
        // B, C, D at x 0, 10, 30 the gaps are 10, 20, 30, and B leaves D's group.
        return std::pair(!path[i]->IsLine() && !path[i + 1]->IsLine(), std::abs(path[i]->CenterPoint().x - path[i + 1]->CenterPoint().x));
    };
    std::size_t cut = start;
    for (std::size_t i = start + 1; i + 1 < path.size(); ++i)
        if (weakness(i) > weakness(cut)) cut = i;
    std::erase(path[cut]->group, path[cut + 1]);
}

bool RemoveDepInGroup(Ym2DSortEntity& entity, std::vector<Ym2DSortEntity*> path) {
    const bool closes = std::ranges::count(path, &entity);
    path.push_back(&entity);
    if (closes) {
        RemoveDepList(path);
        return true;
    }
    bool found = false;
    // The path is passed by value, so each branch goes on with its own.
    for (auto members = entity.group; auto* before : members) // it may shrink meanwhile
        if (std::ranges::count(entity.group, before)) found |= RemoveDepInGroup(*before, path);
    return found;
}
