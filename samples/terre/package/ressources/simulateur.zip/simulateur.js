// A volcano whose eruption follows from the gas and the thickness of its magma.
const canvas = document.querySelector('canvas')
const pen = canvas.getContext('2d')
const gas = document.querySelector('#gas')
const thickness = document.querySelector('#thickness')
const crater = { x: 450, y: 190 }
let drops = []

function describe() {
  const force = gas.value * thickness.value / 100
  if (gas.value < 5) return 'Presque pas de gaz : le magma reste dans sa chambre.'
  if (force < 25) return 'Éruption effusive : la lave coule sur les pentes.'
  if (force < 50) return 'Le magma bouche la cheminée, puis explose par moments.'
  return 'Éruption explosive : panache de cendres et nuée ardente !'
}

function add() {
  const thick = thickness.value / 100
  const push = gas.value / 100
  for (let i = 0; i < gas.value / 8; i++) {
    const isAsh = Math.random() < thick
    drops.push({
      x: crater.x, y: crater.y, isAsh,
      dx: (Math.random() - 0.5) * (isAsh ? 3 : 5),
      dy: -(2 + 7 * push * Math.random()) * (isAsh ? 0.8 : 1),
      size: isAsh ? 6 + 14 * Math.random() : 2 + 3 * Math.random(),
      age: 0
    })
  }
}

function move(drop) {
  drop.x += drop.dx + (drop.isAsh ? 0.6 : 0)
  drop.y += drop.dy
  drop.dy += drop.isAsh ? 0.012 : 0.16
  drop.age++
  const slope = 190 + Math.abs(drop.x - crater.x) * 0.72
  if (!drop.isAsh && drop.y > slope) { // lava runs down the slope
    drop.y = slope
    drop.dy = 0
    drop.dx = Math.sign(drop.x - crater.x || 1) * (1.6 - thickness.value / 80)
  }
}

function draw() {
  const night = pen.createLinearGradient(0, 0, 0, canvas.height)
  night.addColorStop(0, '#0c1230')
  night.addColorStop(1, '#a4453f')
  pen.fillStyle = night
  pen.fillRect(0, 0, canvas.width, canvas.height)
  pen.fillStyle = '#2a1d30'
  pen.beginPath()
  pen.moveTo(430, 190)
  pen.lineTo(470, 190)
  pen.lineTo(845, 460)
  pen.lineTo(55, 460)
  pen.fill()

  add()
  drops.forEach(move)
  drops = drops.filter(drop => drop.age < (drop.isAsh ? 160 : 260))
  for (const drop of drops) {
    pen.globalAlpha = drop.isAsh ? 0.35 : 1
    pen.fillStyle = drop.isAsh ? '#8a7f7c' : drop.age < 40 ? '#ffd76a' : '#ff6a1f'
    pen.beginPath()
    pen.arc(drop.x, drop.y, drop.size * (drop.isAsh ? 1 + drop.age / 60 : 1), 0, 7)
    pen.fill()
  }
  pen.globalAlpha = 1
  document.querySelector('output').textContent = describe()
  requestAnimationFrame(draw)
}
requestAnimationFrame(draw)
