/*
 * Tries the pool of visual effects and the pool of projectiles side by side. An effect is asked
 * for through the static SpawnVFXSafe and goes back by itself when its time is up, whereas a
 * projectile stays out until Despawn is called. The tests change a copy while it is out, let it
 * return and take it again, expecting the same object in the state of its template.
 */
#include "tests/combat/arena.h"

using namespace Varnholt;

namespace {

const Quat turned = FromDegrees({0, 90, 0});

// The base is built before the members, so the two managers must already exist once Arena is
// constructed, as the references bind to their instances.
struct Pools : Arena {
  VFXPoolManager& effects = *VFXPoolManager::instance;
  PrefabPoolSpawner& spawner = *PrefabPoolSpawner::instance;
  Ref<Node> spark = NewNode("Spark");
  Ref<SphereCollider> arrow = NewNode("Arrow")->Add<SphereCollider>();

  void Register(VFXPoolItem item) {
    auto* config = NewAsset<VFXPoolItemSO>();
    config->vfxPoolItems = {item};
    effects.Register(config);
  }
  Node* Spark() { return VFXPoolManager::SpawnVFXSafe(spark, right, turned); }
  SphereCollider* Shoot() { return spawner.Spawn(arrow, right, turned); }
};

}  // namespace

TEST_CASE("a pool of effects grows as needed, and gets all of them back in its time") {
  Pools pools;
  pools.Register({pools.spark});
  pools.Register({pools.spark, 9, 20});  // too late
  std::vector<Node*> sparks;
  for (int i = 0; i < 6; ++i) sparks.push_back(pools.Spark());
  CHECK(pools.effects.node->ChildCount() == 6);
  // The two checks enclose the moment of return: after 0.9 seconds the sparks are still shown,
  // after 1.1 they are parked.
  pools.Pass(0.9f);
  for (Node* spark : sparks) CHECK((spark->IsActive() && spark->Position() == right && spark->Rotation() == turned));
  pools.Pass(0.2f);
  for (Node* spark : sparks) CHECK((!spark->IsActive() && pools.effects.IsParked(*spark)));
  CHECK(pools.Spark() == sparks[0]);
}

TEST_CASE("an effect shows alike with and without a pool of its name, whatever its last user did to it") {
  Pools pools;
  pools.spark->SetLocalScale(2);
  // This pool goes by a name other than the prefab's, so the next spark doesn't come from it. That
  // copy stays active after the pooled one has gone back.
  pools.Register({pools.spark, 1, 1, "Another name"});
  Ref<Node> plain = pools.Spark();
  pools.Register({pools.spark, 1, 1});
  Node *pooled = pools.Spark(), *bearer = NewNode("Bearer");
  pooled->SetParent(bearer), pooled->SetLocalScale(5), bearer->SetPosition(up);
  pools.Pass(2);
  CHECK((plain->IsActive() && !pooled->IsActive()));
  // If the pooled copy were still beneath its bearer, it would be inactive along with it, and the
  // check of IsActive below would fail.
  bearer->SetActive(false);
  REQUIRE(pools.Spark() == pooled);
  for (Node* shown : {plain.Get(), pooled})
    CHECK(
        (shown->IsActive() && shown->Position() == right && shown->Rotation() == turned && shown->Scale() == Vec3(2)));
  CHECK(!VFXPoolManager::SpawnVFXSafe(nullptr, right));
  // With no pool of that name to take it, the copy is destroyed.
  pools.effects.ReturnObjToPool("Unknown", *plain);
  CHECK(!plain);
}

TEST_CASE("effects of one name aren't mixed up") {
  Pools pools;
  Ref<Node> other = NewNode("Spark");
  // The two prefabs share a name, and their scales of 1 and 3 tell which of them a copy was made
  // from.
  other->SetLocalScale(3);
  for (const Ref<Node>& prefab : {pools.spark, other}) pools.Register({prefab, 1, 1});
  for (int i = 0; i < 2; ++i) {
    CHECK((pools.Spark()->Scale() == Vec3(1) && VFXPoolManager::SpawnVFXSafe(other, right)->Scale() == Vec3(3)));
    pools.Pass(2);
  }
  // Two rounds with two prefabs have made one copy of each, so the second round reused those of
  // the first.
  CHECK(pools.effects.node->ChildCount() == 2);
}

TEST_CASE("a projectile comes out of its pool as its template is") {
  Pools pools;
  pools.arrow->node->SetLocalScale(2);
  Node* bow = NewNode("Bow");
  bow->SetPosition({5, 5, 5});
  // With the pool's node away from the origin, a position kept as a local one would show up as a
  // shift when the shot is parked beneath it.
  pools.spawner.node->SetPosition({-3, 0, 8});
  SphereCollider* shot = pools.spawner.Spawn(pools.arrow, right, turned, 1, bow);
  CHECK((shot->node->Parent() == bow && shot->node->Position() == right));
  shot->node->SetLocalScale(7);
  pools.spawner.Despawn(shot);
  CHECK((!shot->node->IsActive() && shot->node->Parent() == pools.spawner.node));
  CHECK(glm::distance(shot->node->Position(), right) < 1e-5f);  // where its blast will be
  CHECK(pools.Shoot() == shot);
  CHECK((shot->node->IsActive() && !shot->node->Parent() && shot->node->LocalScale() == Vec3(2)));

  // A copy that the spawner didn't make has no pool to go back to and is destroyed.
  Ref<SphereCollider> stranger = Copy(pools.arrow);
  pools.spawner.Despawn(stranger);
  CHECK(!stranger);
}

TEST_CASE("no pool hands out a copy twice, or one that is gone") {
  Pools pools;
  pools.Register({pools.spark, 1, 1});
  Node* spark = pools.Spark();
  SphereCollider* shot = pools.Shoot();
  for (int i = 0; i < 2; ++i) pools.effects.ReturnObjToPool("Spark", *spark), pools.spawner.Despawn(shot);
  // The operands run from left to right: the first call gets the returned copy, and the second
  // must get a different one in spite of the double return.
  CHECK((pools.Spark() == spark && pools.Spark() != spark));
  CHECK((pools.Shoot() == shot && pools.Shoot() != shot));

  pools.effects.ReturnObjToPool("Spark", *spark), pools.spawner.Despawn(shot);
  ExpectError("Please check vfx with id Spark");
  // Both copies are parked when they are destroyed. The pools must notice the dead entry and still
  // deliver an active copy.
  Destroy(spark), Destroy(shot->node);
  pools.Frame();
  CHECK(pools.Spark()->IsActive());
  CHECK(pools.Shoot()->node->IsActive());
}
